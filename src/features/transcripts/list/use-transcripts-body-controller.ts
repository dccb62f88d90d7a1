import { useLingui } from "@lingui/react/macro";
import { useState } from "react";
import type { LayoutChangeEvent } from "react-native";
import { useTheme } from "#/src/design-system/theme";
import { useFontScale } from "#/src/platform/window";
import type { MavuTranscriptsListViewProps } from "../list-view/contract";
import { createRowMeasure, getListHeight } from "../list-view/row-layout";
import type { TranscriptsTab } from "./use-tab-transcripts";
import type { TranscriptsController } from "./use-transcripts-controller";

export function useTranscriptsBodyController(ctrl: TranscriptsController) {
  const { t } = useLingui();
  const { body2Normal, footnoteNormal } = useTheme().tokens.typography;
  const fontScale = useFontScale();
  const [wrapper, setWrapper] = useState({ height: 0, width: 0 });
  const { items, isLiveOnly, isLoading, isSelecting, tab } = ctrl;
  const showSegmentedControl = !isLiveOnly;

  const { getRowHeight } = createRowMeasure({
    fontScale,
    title: body2Normal,
    date: footnoteNormal,
    wrapperWidth: wrapper.width,
    isSelecting,
  });
  const height = getListHeight(
    items.map(({ title }) => getRowHeight(title)),
    { wrapperHeight: wrapper.height, showsTabPicker: showSegmentedControl },
  );

  const listProps: MavuTranscriptsListViewProps = {
    style: { height },
    rows: items.map(({ uid, title, subtext }) => ({ id: uid, title, subtext })),
    isEditing: isSelecting,
    selectedIds: [...ctrl.selectedUids],
    strings: { open: t`Open transcript`, deleteAction: t`Delete`, selected: t`Selected` },
    onRowPress: ({ id }) => ctrl.openByUid(id),
    onSelectionChange: ({ ids }) => ctrl.setSelectedIds(ids),
    onDelete: ({ ids }) => void ctrl.deleteByIds(ids),
    onEditModeChange({ isEditing }) {
      if (isEditing === isSelecting) return;
      if (isEditing) ctrl.enterSelectionMode();
      else ctrl.exitSelectionMode();
    },
    onEndReached: ctrl.loadNextPage,
  };

  const tabOptions: { value: TranscriptsTab; label: string }[] = [
    { value: "calls", label: t`Calls` },
    { value: "live", label: t`Live` },
  ];

  return {
    tab,
    tabOptions,
    listProps,
    showEmpty: !isLoading && items.length === 0,
    showSegmentedControl,
    handleTabChange: ctrl.handleTabChange,
    handleWrapperLayout({ nativeEvent }: LayoutChangeEvent): void {
      const { height, width } = nativeEvent.layout;
      if (height !== wrapper.height || width !== wrapper.width) setWrapper({ height, width });
    },
  };
}
