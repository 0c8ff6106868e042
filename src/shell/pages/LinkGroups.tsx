import { type Href, router } from 'expo-router';
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { IconRow, RowSeparator, Text } from '@/ui';
import type { Icon } from '@/ui/icon';
import { space } from '@/ui/tokens';

export type PageLink = { label: string; hint: string; to: Href; icon: Icon; tone: string };

export type PageLinkGroup = { title: string; links: readonly PageLink[] };

type LinkGroupsProps = {
  groups: readonly PageLinkGroup[];
  /** What a press does, for people who hear the screen. */
  accessibilityHint: string;
};

/** The ways from the first page of an app to its others. */
export const LinkGroups = ({ groups, accessibilityHint }: LinkGroupsProps) =>
  groups.map(({ title, links }) => (
    <View key={title} style={styles.group}>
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
            subtitle={hint}
            accessibilityHint={accessibilityHint}
            onPress={() => router.navigate(to)}
          />
        </Fragment>
      ))}
    </View>
  ));

const styles = StyleSheet.create({ group: { gap: space.xs } });
