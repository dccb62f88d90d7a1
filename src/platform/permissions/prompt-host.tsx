/** A phone shows its own prompts. */
export const PermissionPromptHost = () => null;
