/*
 * Keeps the state of the carrier picker: the text in the field, the selected carrier and whether a
 * search is running. Typing, chips and suggestions go through changeText, which selects a carrier
 * as soon as the text equals its name and drops the selection otherwise. endSearch closes the
 * search and empties a field that names no carrier. These changes are paired with calls to the
 * scroll and animation hooks.
 */
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { dismissKeyboard } from "#/src/platform/keyboard";
import type { CallForwardingCarrierOption } from "#/src/services/call-forwarding/carrier-options";
import { DEFAULT_FEATURED_CARRIERS, DEFAULT_SEARCH_CARRIERS } from "./constants";
import { carrierMatchesSearch, carrierSelectedName, normalizeCarrierSearchValue } from "./search";
import { useCallForwardingLayoutAnimation } from "./use-layout-animation";
import { useCallForwardingLayoutScroll } from "./use-layout-scroll";

export interface CarrierInput {
  label: string;
  placeholder: string;
  /** The chips. */
  carriers?: readonly CallForwardingCarrierOption[];
  /** What the search looks through; without it the chips' carriers. */
  searchCarriers?: readonly CallForwardingCarrierOption[];
  /** The name of the carrier to begin with. */
  value?: string;
  onCarrierSelect?: (option: CallForwardingCarrierOption) => void;
  onCarrierClear?: () => void;
}

/** The chosen carrier is the one that the field names, whether its name was typed or picked. */
export function useCarrierPicker({
  carriers,
  searchCarriers = carriers ?? DEFAULT_SEARCH_CARRIERS,
  value,
  onCarrierSelect,
  onCarrierClear,
}: CarrierInput) {
  const featured = carriers ?? DEFAULT_FEATURED_CARRIERS;
  // For an id in both lists the search option wins, but it keeps the place of the featured one.
  const options = new Map([...featured, ...searchCarriers].map((option) => [option.id, option]));
  // The match is exact, capitals included, and the first of several carriers with the same name
  // wins.
  const findByName = (name: string | undefined) =>
    [...options.values()].find((option) => option.name === name || carrierSelectedName(option) === name);

  const initialOption = findByName(value);
  const [isSearching, setIsSearching] = useState(false);
  const [text, setText] = useState(value ?? "");
  const [selectedId, setSelectedId] = useState(initialOption?.id);
  // Undefined too when the selected id is no longer among the options.
  const selected = selectedId === undefined ? undefined : options.get(selectedId);
  // A ref and not state, because the second call can come before the next render.
  const isFocusHandled = useRef(false);

  const scroll = useCallForwardingLayoutScroll();
  const animation = useCallForwardingLayoutAnimation({ initiallySelected: initialOption !== undefined });

  // With the carrier known, the button below is all that the user still needs.
  const begin = useEffectEvent(() => {
    if (initialOption) scroll.handleCarrierSelect();
  });
  useEffect(() => begin(), []);

  // Leaves out onCarrierSelect, so following the parent's value doesn't report that value back to
  // it.
  const showSelected = (option: CallForwardingCarrierOption) => {
    setSelectedId(option.id);
    animation.animateSelectCarrier(true);
    scroll.handleCarrierSelect();
  };
  const drop = () => {
    setSelectedId(undefined);
    animation.animateSelectCarrier(false);
    onCarrierClear?.();
  };

  // Typing "Metr" drops the selection, and the "o" that completes "Metro" selects that carrier.
  const changeText = (next: string) => {
    setText(next);
    const option = findByName(next);
    if (option) {
      showSelected(option);
      onCarrierSelect?.(option);
      return;
    }
    drop();
    if (isSearching) scroll.handleCarrierDeselect();
  };

  const endSearch = (name?: string) => {
    // A suggestion passes its name because selected still belongs to the render before the press,
    // and the choice just made isn't in it yet.
    const match = name === undefined ? selected : findByName(name);
    isFocusHandled.current = false;
    scroll.handleSearchInputBlur(match !== undefined);
    animation.animateSearchInputFocus(false);
    dismissKeyboard();
    setIsSearching(false);
    if (match) return;
    setText("");
    drop();
  };

  // Reads the latest text and selection although the effect depends on value alone. A value that
  // merely echoes the current choice changes nothing, and an unknown name is ignored.
  const follow = useEffectEvent((name: string) => {
    const option = findByName(name);
    if (!option || (option.id === selectedId && text === name)) return;
    setText(name);
    showSelected(option);
  });
  useEffect(() => {
    if (value) follow(value);
  }, [value]);

  const query = normalizeCarrierSearchValue(text);
  // Only searchCarriers are suggested, though typing the full name of a featured carrier selects
  // it as well.
  const suggestions = searchCarriers.filter((option) => carrierMatchesSearch(option, query));

  return {
    featured,
    selectedId: selected?.id,
    text,
    isSearching,
    suggestions,
    noResultsValue: isSearching && text && suggestions.length === 0 ? text : undefined,
    scroll,
    animation,

    changeText,
    endSearch,
    /** Called for a touch and again for the focus that follows it; only the first call counts. */
    beginSearch(): void {
      if (isFocusHandled.current) return;
      isFocusHandled.current = true;
      scroll.handleSearchInputFocus();
      setIsSearching(true);
      animation.animateSearchInputFocus(true);
    },
    handleBlur(): void {
      // A blur during a search doesn't end it, so the suggestions stay.
      if (!isSearching) endSearch();
    },
    chooseChip(id: string): void {
      const option = options.get(id);
      if (option) changeText(carrierSelectedName(option));
    },
    chooseSuggestion(id: string): void {
      const option = options.get(id);
      if (!option) return;
      changeText(carrierSelectedName(option));
      endSearch(carrierSelectedName(option));
    },
    clear(): void {
      setText("");
      drop();
      if (isSearching) scroll.handleCarrierDeselect();
    },
  };
}
