/** Loading this module registers the debug panels, the recents flag and the tabs of the debug sheet. */
export {};
