export { RecentDetailScreen as default } from "#/src/features/recents/recent-detail-screen";
