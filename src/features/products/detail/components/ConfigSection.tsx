/*
 * Draws one titled section of the product page: a heading, optional content and a card for each
 * configuration entry. Pressing a card opens the screen named by its entry, with the product's id
 * in the route and the entry's section if it has one. It keeps no state, so the caller decides by
 * the entries it passes what can be opened.
 */
import { router } from 'expo-router';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { NavCard, Text } from '@/ui';
import { useAppControlColors } from '@/ui/appColor';
import { space } from '@/ui/tokens';
import type { ConfigEntry } from '../configEntries';

type ConfigSectionProps = {
  /**
   * Goes into the route of whichever entry is pressed.
   */
  productId: string;
  title: string;
  caption?: string;
  /** Stands before the entries. */
  children?: ReactNode;
  /**
   * May be empty, which leaves the heading and the children alone, as for someone who can only
   * read the publication section.
   */
  entries: readonly ConfigEntry[];
};

export function ConfigSection({
  productId,
  title,
  caption,
  children,
  entries,
}: ConfigSectionProps) {
  const { accent } = useAppControlColors();
  // The title serves as the key of a card, so two entries in one section must not share a title.
  return (
    <View style={styles.section}>
      <View style={styles.heading}>
        <Text role="heading" variant="label" tone="muted">
          {title}
        </Text>
        {caption ? (
          <Text variant="caption" tone="muted">
            {caption}
          </Text>
        ) : null}
      </View>
      {children}
      {entries.map((entry) => (
        <NavCard
          key={entry.title}
          icon={entry.icon}
          tone={accent}
          title={entry.title}
          description={entry.subtitle}
          onPress={() => openEntry(productId, entry)}
        />
      ))}
    </View>
  );
}

/** A second quick tap finds the screen open already. */
const openEntry = (id: string, { screen, section }: ConfigEntry) =>
  router.navigate({
    pathname: `/catalog/[id]/${screen}`,
    params: { id, ...(section && { section }) },
  });

const styles = StyleSheet.create({
  section: { gap: space.sm },
  heading: { gap: 2, marginLeft: 2 },
});
