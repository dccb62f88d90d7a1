package mavu.ringer

import android.content.Context
import android.media.AudioAttributes
import android.media.AudioManager
import android.media.Ringtone
import android.media.RingtoneManager
import android.net.Uri
import android.os.Build
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

class RingerModule : Module() {
  private val context: Context
    get() = appContext.reactContext ?: throw Exceptions.ReactContextLost()

  private var ringtone: Ringtone? = null

  override fun definition() = ModuleDefinition {
    Name("Ringer")

    Function("isSilent") {
      val audio = context.getSystemService(Context.AUDIO_SERVICE) as AudioManager
      return@Function audio.ringerMode == AudioManager.RINGER_MODE_SILENT
    }

    // As loud as the phone rings, and not at all where it is set to vibrate or to "Do Not Disturb".
    Function("play") { sound: String ->
      stop()
      ringtone = RingtoneManager.getRingtone(context, Uri.parse("android.resource://${context.packageName}/raw/$sound"))
      ringtone?.audioAttributes = AudioAttributes.Builder()
        .setUsage(AudioAttributes.USAGE_NOTIFICATION_RINGTONE)
        .setContentType(AudioAttributes.CONTENT_TYPE_SONIFICATION)
        .build()
      if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.P) {
        ringtone?.isLooping = true
      }
      ringtone?.play()
    }

    Function("stop") {
      stop()
    }

    OnDestroy {
      stop()
    }
  }

  private fun stop() {
    ringtone?.stop()
    ringtone = null
  }
}
