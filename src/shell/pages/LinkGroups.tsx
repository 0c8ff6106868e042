/*
 * Draws titled groups of links as rows, and a press hands the link's target to `open`, by default
 * the router's `navigate`. The groups can stop taking touches for a moment after `below` changes,
 * so that a finger does not hit a row that has just moved under it.
 */
import { type Href, router } from 'expo-router';
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { IconRow, RowSeparator, Text } from '@/ui';
import type { Icon } from '@/ui/icon';
import { space } from '@/ui/tokens';

/**
 * `To` ties the targets to `open`: a caller with its own function gets back the same narrow type
 * its links hold.
 */
export type PageLink<To extends Href = Href> = {
  label: string;
  hint?: string;
  to: To;
  icon: Icon;
  tone: string;
};

/**
 * Titles must differ between groups, and labels within a group, since they serve as React keys.
 */
export type PageLinkGroup<To extends Href = Href> = {
  title: string;
  links: readonly PageLink<To>[];
};

type LinkGroupsProps<To extends Href> = {
  groups: readonly PageLinkGroup<To>[];
  /** What a press does, for people who hear the screen. */
  accessibilityHint: string;
  open?: (to: To) => void;
  /** What stands above them: with another height, it moves them all under a finger. */
  below?: unknown;
};

/** The ways from the first page of an app to its others. */
export function LinkGroups<To extends Href>({
  groups,
  accessibilityHint,
  open = router.navigate,
  below,
}: LinkGroupsProps<To>) {
  // While true, the rows stay visible but ignore touches, in every group at once.
  const hasMoved = useChangedJustNow(below);
  return groups.map(({ title, links }) => (
    <View key={title} style={[styles.group, hasMoved && styles.untouchable]}>
      <Text role="heading" variant="label" tone="faint">
        {title}
      </Text>
      {links.map(({ label, hint, to, icon, tone }, index) => (
        <Fragment key={label}>
          {index > 0 ? <RowSeparator /> : null}
          <IconRow
            icon={icon}
            tone={tone}
            title={label}
            subtitle={
              hint && (
                <Text variant="caption" tone="muted" numberOfLines={2}>
                  {hint}
                </Text>
              )
            }
            accessibilityHint={accessibilityHint}
            onPress={() => open(to)}
          />
        </Fragment>
      ))}
    </View>
  ));
}

const styles = StyleSheet.create({
  group: { gap: space.xs },
  untouchable: { pointerEvents: 'none' },
});
