import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import type { Icon } from '@/ui/icon';
import { colors, font, space } from '@/ui/tokens';

type RowGroupProps = {
  /** Only above the first row of a group. */
  heading?: string;
  icon?: Icon;
  children: ReactNode;
};

/** A row, below the name of the group that it begins. */
export const RowGroup = ({ heading, icon: Glyph, children }: RowGroupProps) => (
  <>
    {heading ? (
      <View style={styles.heading}>
        {Glyph ? <Glyph size={16} color={colors.textFaint} /> : null}
        <Text role="heading" variant="label" tone="muted" style={styles.title}>
          {heading}
        </Text>
      </View>
    ) : null}
    {children}
  </>
);

const styles = StyleSheet.create({
  heading: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingTop: space.md,
    paddingBottom: space.sm,
  },
  title: { fontWeight: font.weight.medium },
});
