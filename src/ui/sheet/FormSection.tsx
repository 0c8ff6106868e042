/*
 * Groups form fields under a heading with an optional icon, and with room for an action beside it.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Icon } from '../icon';
import { Text } from '../text/Text';
import { font, space } from '../tokens';
import { SectionIcon } from './SectionIcon';

type FormSectionProps = {
  icon?: Icon;
  title: string;
  /** Stands at the right of the title. */
  action?: ReactNode;
  children?: ReactNode;
};

/**
 * The action stands outside the heading's view, so it isn't part of what is announced as the
 * title. The label holds the full title even where the visible line is cut.
 */
export function FormSection({ icon, title, action, children }: FormSectionProps) {
  return (
    <View style={styles.section}>
      <View style={styles.header}>
        <View role="heading" aria-level={2} aria-label={title} style={styles.heading}>
          <SectionIcon icon={icon} />
          <Text variant="label" tone="muted" numberOfLines={1} style={styles.title}>
            {title}
          </Text>
        </View>
        {action}
      </View>
      {children}
    </View>
  );
}

/**
 * `flex: 1` on heading and title gives them the free width, which pushes the action to the edge.
 */
const styles = StyleSheet.create({
  section: { gap: space.md },
  header: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  heading: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 10 },
  title: { flex: 1, fontWeight: font.weight.medium },
});
