import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function WhatToExpectRoute() {
  return <PlaceholderScreen title="What to expect" />;
}
