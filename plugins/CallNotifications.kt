package mavu.notifications

import android.app.Notification
import android.content.Context
import androidx.core.app.NotificationCompat
import expo.modules.notifications.notifications.model.NotificationBehaviorRecord
import expo.modules.notifications.service.NotificationsService
import expo.modules.notifications.service.delegates.ExpoPresentationDelegate
import expo.modules.notifications.service.interfaces.PresentationDelegate

private const val CHANNEL = "incoming-calls"

/** Tells Android which notifications are calls, and from whom: "Do Not Disturb" lets through whom its user has allowed. */
class CallNotifications : NotificationsService() {
  override fun getPresentationDelegate(context: Context): PresentationDelegate =
    object : ExpoPresentationDelegate(context) {
      override suspend fun createNotification(
        notification: expo.modules.notifications.notifications.model.Notification,
        notificationBehavior: NotificationBehaviorRecord?
      ): Notification {
        val posted = super.createNotification(notification, notificationBehavior)
        if (NotificationCompat.getChannelId(posted) == CHANNEL) {
          posted.category = Notification.CATEGORY_CALL
          val number = notification.notificationRequest.content.body?.optString("number").orEmpty()
          @Suppress("DEPRECATION")
          if (number.startsWith("+")) posted.extras.putStringArray(Notification.EXTRA_PEOPLE, arrayOf("tel:$number"))
        }
        return posted
      }
    }
}
