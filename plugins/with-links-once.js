const { CodeGenerator, withMainActivity } = require("expo/config-plugins");

/** Android opens an app that it has ended, or that was left by "Back", with the intent that once started it. */
const FORGET_FORMER = `    val isFromRecents = intent.flags and android.content.Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY != 0
    if (savedInstanceState != null || isFromRecents) intent = android.content.Intent()`;

/** A link that opens such an app comes here before anybody listens; the app asks expo-linking for it later. */
const REMEMBER_NEXT = `  override fun onNewIntent(intent: android.content.Intent) {
    intent.data?.let { expo.modules.linking.ExpoLinkingModule.initialURL = it }
    super.onNewIntent(intent)
  }
`;

/** The app follows each link once, whatever Android has done to it meanwhile. */
module.exports = (config) =>
  withMainActivity(config, (project) => {
    const add = (tag, newSrc, anchor) => {
      const src = project.modResults.contents;
      const place = { anchor, offset: 0, comment: "//" };
      project.modResults.contents = CodeGenerator.mergeContents({ src, tag, newSrc, ...place }).contents;
    };
    add("former-link", FORGET_FORMER, /super\.onCreate\(/);
    add("next-link", REMEMBER_NEXT, /override fun onCreate\(/);
    return project;
  });
