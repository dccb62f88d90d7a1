package mavu.notifications

import android.app.Notification
import android.content.Context
import androidx.core.app.NotificationCompat
import expo.modules.notifications.notifications.model.NotificationBehaviorRecord
import expo.modules.notifications.service.NotificationsService
import expo.modules.notifications.service.delegates.ExpoPresentationDelegate
import expo.modules.notifications.service.interfaces.PresentationDelegate
import kotlinx.coroutines.sync.Mutex
import kotlinx.coroutines.sync.withLock

private const val CHANNEL = "incoming-calls"

/** Keeps the order: a phone that was offline gets the pushes of a call and of its end together. */
private val inOrder = Mutex()

/** Tells Android which notifications are calls, and from whom: "Do Not Disturb" lets through whom its user has allowed. */
class CallNotifications : NotificationsService() {
  override fun getPresentationDelegate(context: Context): PresentationDelegate =
    object : ExpoPresentationDelegate(context) {
      override suspend fun createNotification(
        notification: expo.modules.notifications.notifications.model.Notification,
        notificationBehavior: NotificationBehaviorRecord?
      ): Notification = inOrder.withLock {
        val data = notification.notificationRequest.content.body
        val isMissed = data?.optString("type") == "missed_call"
        val ringing = "incoming-call-${data?.optString("callSid")}"
        val hasRung = isMissed && getAllPresentedNotifications().any { it.notificationRequest.identifier == ringing }
        // Android mutes an app that alerts too often, and the next call has to be felt.
        val behavior = if (hasRung) NotificationBehaviorRecord(shouldPlaySound = false) else notificationBehavior
        val posted = super.createNotification(notification, behavior)
        // Else the phone would vibrate on for the caller who has gone.
        if (isMissed) dismissNotifications(listOf(ringing))
        // What is shown anew alerts once, as a call whose caller's name was found.
        posted.flags = posted.flags or Notification.FLAG_ONLY_ALERT_ONCE
        if (NotificationCompat.getChannelId(posted) == CHANNEL) {
          posted.category = Notification.CATEGORY_CALL
          val number = data?.optString("number").orEmpty()
          @Suppress("DEPRECATION")
          if (number.startsWith("+")) posted.extras.putStringArray(Notification.EXTRA_PEOPLE, arrayOf("tel:$number"))
        }
        posted
      }
    }
}
