import type { SignOutOptions } from "./sign-out";

export async function onBeforeSignOut(_options: SignOutOptions = {}, _hurry?: AbortSignal): Promise<void> {}
