import { createContext, type ReactNode, useContext } from "react";
import { ProviderMissingError } from "#/packages/core/provider-missing-error";
import type { AuthClient, AuthError } from "./create-auth";
import type { SessionUser } from "./storage";

interface SessionView {
  user: SessionUser | null;
  session: object | null;
  isLoading: boolean;
  isAuthenticated: boolean;
  error: AuthError | null;
}

const AuthClientContext = createContext<AuthClient | null>(null);

export function AuthProvider({ client, children }: { client: AuthClient; children: ReactNode }) {
  return <AuthClientContext value={client}>{children}</AuthClientContext>;
}

export function useAuthClient(): AuthClient {
  const client = useContext(AuthClientContext);
  if (!client) throw new ProviderMissingError("AuthProvider");
  return client;
}

export function useSession(): SessionView {
  const { data, isPending, error } = useAuthClient().useSession();
  return {
    user: data?.user ?? null,
    session: data?.session ?? null,
    isLoading: isPending,
    isAuthenticated: Boolean(data?.session),
    error: error ?? null,
  };
}
