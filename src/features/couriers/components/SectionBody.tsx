/*
 * Draws the body of one list: the empty text, or the rows with separators, headed by a retry line
 * when reading failed. The choice comes from sectionState, and whatever is neither empty nor an
 * error shows the rows alone.
 */
import { Children, Fragment, isValidElement, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { sectionState } from '@/domain/orders/couriers/deliveryRules';
import { RowSeparator, Text } from '@/ui';
import { colors, space } from '@/ui/tokens';
import { RowAction } from './RowAction';

type SectionBodyProps = {
  isError: boolean;
  isEmpty: boolean;
  emptyLabel: string;
  onRetry: () => void;
  isRetrying: boolean;
  /** The rows. */
  children: ReactNode;
};

/** One list of several on a page. Rows that were read before stay when it can't be read again. */
export function SectionBody({
  isError,
  isEmpty,
  emptyLabel,
  isRetrying,
  onRetry,
  children,
}: SectionBodyProps) {
  const state = sectionState(isError, isEmpty);
  if (state === 'empty') {
    return (
      <Text variant="caption" tone="muted">
        {emptyLabel}
      </Text>
    );
  }
  // The failure line stands above the rows and doesn't replace them. Children.toArray leaves out
  // null and false, so separators fall only between rows that are drawn: three rows get two. The
  // fragment takes over the row's key, which keeps each row's identity when the list changes.
  return (
    <View>
      {state === 'error' ? (
        <View style={styles.failure}>
          <Text variant="caption" tone="danger" numberOfLines={2} style={styles.reason}>
            No se pudo cargar. Puede haber datos sin mostrar.
          </Text>
          <RowAction
            label="Reintentar"
            color={colors.danger}
            disabled={isRetrying}
            onPress={onRetry}
          />
        </View>
      ) : null}
      {Children.toArray(children).map((row, index) => (
        <Fragment key={isValidElement(row) ? row.key : index}>
          {index > 0 ? <RowSeparator inset={52} /> : null}
          {row}
        </Fragment>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  failure: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  reason: { flex: 1 },
});
