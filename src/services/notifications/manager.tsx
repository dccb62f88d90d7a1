// Stub: replaced by its owner.
export const NotificationManager = () => null;
