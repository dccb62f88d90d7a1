// biome-ignore-all lint/correctness/noComponentHookFactories: built once for each flow
import { useSelector } from "@xstate/react";
import { type Href, useRouter } from "expo-router";
import { useEffect } from "react";
import type { AnyStateMachine } from "xstate";
import { type FlowContext, useFlowContextOrThrow } from "./context";
import { resolveStep } from "./meta";
import type { FlowOptions, NavMode } from "./types";

/** The component opens the route of the machine's current state. */
export function createFlowRouter<TMachine extends AnyStateMachine>(
  flowContext: FlowContext<TMachine>,
  options: FlowOptions<TMachine>,
) {
  return function FlowRouter({ fallback, mode }: { fallback?: Href; mode?: NavMode }) {
    const { actor } = useFlowContextOrThrow(flowContext, "FlowRouter");
    const router = useRouter();
    const navMode = mode ?? options.navMode ?? "replace";
    // A state that resolves to no step uses `fallback`. A step with `routable: false` gives
    // undefined even if there is a fallback, so the effect below then leaves the router alone.
    const href = useSelector(actor, (snapshot) => {
      const step = resolveStep(snapshot);
      if (!step) return fallback;
      return step.meta.routable === false ? undefined : step.href;
    });

    // Runs when the selected href, the mode or the router changes, so two states in a row with the
    // same string route navigate once. An error is logged and swallowed here, because one that
    // escapes an effect would unmount the tree up to the nearest error boundary.
    useEffect(() => {
      if (!href) return;
      try {
        router[navMode](href);
      } catch (error) {
        options.logger?.error("[flows] router navigation threw", { href: String(href), navMode, error });
      }
    }, [router, href, navMode]);

    return null;
  };
}
