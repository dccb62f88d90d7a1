package mavu.shortcuts

import android.app.Activity
import android.content.Intent
import android.os.Bundle

/** Android closes all screens of the task that a shortcut opens; this one's own is empty, so the app stays as it is. */
class ShortcutActivity : Activity() {
  override fun onCreate(savedInstanceState: Bundle?) {
    super.onCreate(savedInstanceState)
    startActivity(Intent(Intent.ACTION_VIEW, intent.data).setPackage(packageName))
    finish()
  }
}
