const { readdirSync, readFileSync } = require("node:fs");
const path = require("node:path");
const { toDrawable, withFiles } = require("./files");

const ICONS = path.join(__dirname, "../assets/icons/tabs");

/** The bar's own names for its measures; an app's values go before the library's. */
const MEASURES = `<resources>
  <dimen name="m3_bottom_nav_item_padding_top">4dp</dimen>
  <dimen name="design_bottom_navigation_icon_size">26dp</dimen>
  <dimen name="mtrl_navigation_bar_item_default_icon_size">26dp</dimen>
  <dimen name="m3_navigation_item_active_indicator_label_padding">4dp</dimen>
</resources>
`;

/** The tab bar takes its icons and its measures from the Android app's own resources. */
module.exports = (config) =>
  withFiles(config, {
    "res/values/tab_bar.xml": MEASURES,
    ...Object.fromEntries(
      readdirSync(ICONS).map((file) => [
        `res/drawable/${file.replace(".svg", ".xml")}`,
        toDrawable(readFileSync(path.join(ICONS, file), "utf8")),
      ]),
    ),
  });
