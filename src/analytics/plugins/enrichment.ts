/*
 * Leads a plugin's `track`, `identify` and `screen` hooks into the one `enrich` method that a
 * subclass supplies.
 */
import type { AnalyticsEvent } from "../event";
import type { AnalyticsPlugin } from "../plugin";

/** Adds the same facts to events of every type. */
export abstract class EnrichmentPlugin implements AnalyticsPlugin {
  readonly type = "enrichment";

  constructor(readonly name: string) {}

  protected abstract enrich<Event extends AnalyticsEvent>(event: Event): Event | Promise<Event>;

  /**
   * These are instance fields, so they would hide methods of the same names on a subclass;
   * override `enrich` instead.
   */
  track: AnalyticsPlugin["track"] = (event) => this.enrich(event);
  identify: AnalyticsPlugin["identify"] = (event) => this.enrich(event);
  screen: AnalyticsPlugin["screen"] = (event) => this.enrich(event);
}
