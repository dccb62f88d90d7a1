import { useLingui } from "@lingui/react/macro";
import type { NativeStackNavigationOptions } from "expo-router";
import { useState } from "react";
import { Button } from "#/src/design-system/button";
import { cn } from "#/src/design-system/cn";
import { DropdownMenu } from "#/src/design-system/dropdown-menu";
import { HEADER_FONT_CAPS, headerBackButton } from "#/src/design-system/header";
import { Icon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import type { TranscriptsController } from "./use-transcripts-controller";

interface BrowseHeaderRightProps {
  menuExpanded: boolean;
  selectEnabled: boolean;
  onMenuOpen: () => void;
  onMenuDismiss: () => void;
  onSelectPress: () => void;
  onPreferencesPress: () => void;
}

function TranscriptsAndroidBrowseHeaderRight({
  menuExpanded,
  selectEnabled,
  onMenuOpen,
  onMenuDismiss,
  onSelectPress,
  onPreferencesPress,
}: BrowseHeaderRightProps) {
  const { t } = useLingui();
  const { background, text } = useTheme().tokens.colors;
  return (
    <DropdownMenu
      expanded={menuExpanded}
      onDismissRequest={onMenuDismiss}
      containerColor={background.neutral.strong}
      items={[
        {
          text: t`Select`,
          color: text.neutral.strongest,
          enabled: selectEnabled,
          onPress: onSelectPress,
        },
        "divider",
        { text: t`Preferences`, color: text.neutral.strongest, onPress: onPreferencesPress },
      ]}
    >
      <IconButton variant="grey" aria-label={t`More options`} onPress={onMenuOpen}>
        <Icon name="more-vertical" allowFontScaling={false} className="size-5.5 text-neutral-strongest" />
      </IconButton>
    </DropdownMenu>
  );
}

interface HeaderTextButtonProps {
  label: string;
  accessibilityLabel: string;
  className?: string;
  onPress: () => void;
}

const HeaderTextButton = ({ label, accessibilityLabel, className, onPress }: HeaderTextButtonProps) => (
  <Button variant="naked" size="sm" aria-label={accessibilityLabel} onPress={onPress} className="px-2">
    <Text
      variant="body2High"
      numberOfLines={1}
      maxFontSize={HEADER_FONT_CAPS.title}
      className={cn("text-brand-strong", className)}
    >
      {label}
    </Text>
  </Button>
);

interface ScreenHeaderOptions {
  ctrl: TranscriptsController;
  onPreferencesPress: () => void;
}

export function useTranscriptsScreenHeader({ ctrl, onPreferencesPress }: ScreenHeaderOptions): {
  headerOptions: NativeStackNavigationOptions;
} {
  const { t } = useLingui();
  const [menuExpanded, setMenuExpanded] = useState(false);
  const { selectedCount } = ctrl;
  const title = t`Transcripts`;

  if (!ctrl.isSelecting) {
    const closeThen = (action: () => void) => () => {
      setMenuExpanded(false);
      action();
    };
    return {
      headerOptions: {
        title,
        headerBackVisible: false,
        headerLeft: headerBackButton,
        headerRight: () => (
          <TranscriptsAndroidBrowseHeaderRight
            menuExpanded={menuExpanded}
            selectEnabled={ctrl.items.length > 0}
            onMenuOpen={() => setMenuExpanded(true)}
            onMenuDismiss={() => setMenuExpanded(false)}
            onSelectPress={closeThen(ctrl.enterSelectionMode)}
            onPreferencesPress={closeThen(onPreferencesPress)}
          />
        ),
      },
    };
  }

  const selectAllLabel = ctrl.allSelected ? t`Deselect All` : t`Select All`;
  return {
    headerOptions: {
      title,
      headerBackVisible: false,
      headerLeft: () => (
        <HeaderTextButton
          label={t`Done`}
          accessibilityLabel={t`Done selecting`}
          onPress={ctrl.exitSelectionMode}
        />
      ),
      headerRight: () =>
        selectedCount > 0 ? (
          <HeaderTextButton
            label={ctrl.isWholeTabSelected ? t`Delete All` : t`Delete (${selectedCount})`}
            accessibilityLabel={t`Delete selected transcripts`}
            className="text-danger-stronger"
            onPress={ctrl.confirmDelete}
          />
        ) : (
          <HeaderTextButton
            label={selectAllLabel}
            accessibilityLabel={selectAllLabel}
            className="text-neutral-strongest"
            onPress={ctrl.toggleSelectAll}
          />
        ),
    },
  };
}
