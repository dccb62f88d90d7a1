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

  /** As loud as the phone rings, and not at all where it only vibrates or isn't to be disturbed. */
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
   * Battery Saver and "Do Not Disturb" let it through as a call's. A ringtone's vibration they would, too,
   * but not every phone vibrates while it rings aloud, and a deaf user has to feel it.
   */
  @Suppress("DEPRECATION")
  private fun buzz(ms: LongArray) {
    val next = context.getSystemService(Context.VIBRATOR_SERVICE) as Vibrator
    if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.TIRAMISU) {
      // From here on the audio usage of the same name counts as a mere notification's.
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
