/** A phone shows its notifications itself. */
export const NotificationBannerHost = () => null;
