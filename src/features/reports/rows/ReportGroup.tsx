import { Children, Fragment, isValidElement, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text, tabularNums } from '@/ui';
import { colors, font, space, withAlpha } from '@/ui/tokens';

/** Where the texts of a row with a tile begin. */
export const REPORT_ROW_INSET = 44;

type ReportGroupProps = {
  title: string;
  hint?: string;
  /** How far the lines between the rows stay away from the left edge. */
  inset?: number;
  /** Rows. Without any the group isn't there. */
  children: ReactNode;
};

export function ReportGroup({ title, hint, inset = 0, children }: ReportGroupProps) {
  const rows = Children.toArray(children).filter(isValidElement);
  if (rows.length === 0) return null;
  return (
    <View style={styles.group}>
      <View style={styles.heading}>
        <Text role="heading" variant="label" tone="faint" style={styles.title}>
          {title}
        </Text>
        {hint ? (
          <Text tone="faint" style={[styles.hint, tabularNums]}>
            {hint}
          </Text>
        ) : null}
      </View>
      <View role="list">
        {rows.map((row, index) => (
          <Fragment key={row.key}>
            {index > 0 ? <View style={[styles.line, { marginLeft: inset }]} /> : null}
            {row}
          </Fragment>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: space.xs },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  title: { flex: 1 },
  hint: { fontSize: font.size.xs },
  line: { height: 1, backgroundColor: withAlpha(colors.border, 0.6) },
});
