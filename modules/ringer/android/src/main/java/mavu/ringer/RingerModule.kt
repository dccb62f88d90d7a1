package mavu.ringer

import android.content.Context
import android.media.AudioAttributes
import android.media.AudioManager
import android.media.Ringtone
import android.media.RingtoneManager
import android.net.Uri
import android.os.Build
import android.os.VibrationAttributes
import android.os.VibrationEffect
import android.os.Vibrator
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

class RingerModule : Module() {
  private val context: Context
    get() = appContext.reactContext ?: throw Exceptions.ReactContextLost()

  private var ringtone: Ringtone? = null
  private var vibrator: Vibrator? = null

  override fun definition() = ModuleDefinition {
    Name("Ringer")

    Function("isSilent") { isSilent() }
    Function("play") { sound: String -> play(sound) }
    Function("stop") { stop() }
    Function("buzz") { ms: LongArray -> buzz(ms) }
    Function("stopBuzzing") { stopBuzzing() }
    OnDestroy {
      stop()
      stopBuzzing()
    }
  }

  private fun isSilent(): Boolean {
    val audio = context.getSystemService(Context.AUDIO_SERVICE) as AudioManager
    return audio.ringerMode == AudioManager.RINGER_MODE_SILENT
  }

  /** Plays at the phone's ringing volume, and so is silent if the phone only vibrates or is in "Do Not Disturb". */
  private fun play(sound: String) {
    stop()
    val uri = Uri.parse("android.resource://${context.packageName}/raw/$sound")
    val next = RingtoneManager.getRingtone(context, uri) ?: return
    next.audioAttributes = attributesFor(AudioAttributes.USAGE_NOTIFICATION_RINGTONE)
    if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.P) {
      next.isLooping = true
    }
    next.play()
    ringtone = next
  }

  private fun stop() {
    ringtone?.stop()
    ringtone = null
  }

  /**
   * Vibrates as for a call, which Battery Saver and "Do Not Disturb" allow. They allow it for a ringtone, too, but some
   * phones then don't vibrate while they ring aloud, and a deaf user has to feel the call.
   */
  @Suppress("DEPRECATION")
  private fun buzz(ms: LongArray) {
    val next = context.getSystemService(Context.VIBRATOR_SERVICE) as Vibrator
    if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.TIRAMISU) {
      // From Android 13 on, the audio usage of the same name counts only as a notification.
      val asCall = VibrationAttributes.createForUsage(VibrationAttributes.USAGE_COMMUNICATION_REQUEST)
      next.vibrate(VibrationEffect.createWaveform(ms, 0), asCall)
    } else {
      next.vibrate(ms, 0, attributesFor(AudioAttributes.USAGE_NOTIFICATION_COMMUNICATION_REQUEST))
    }
    vibrator = next
  }

  private fun stopBuzzing() {
    vibrator?.cancel()
    vibrator = null
  }

  private fun attributesFor(usage: Int): AudioAttributes =
    AudioAttributes.Builder()
      .setUsage(usage)
      .setContentType(AudioAttributes.CONTENT_TYPE_SONIFICATION)
      .build()
}
