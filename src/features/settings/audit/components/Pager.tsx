/*
 * Steps through the pages of a list with a button on either side of the position. It keeps no page
 * of its own: a press only hands the wanted number to onChange, and the caller passes the new page
 * back in.
 */
import { StyleSheet, View } from 'react-native';
import { Button, Text } from '@/ui';
import { space } from '@/ui/tokens';

type PagerProps = {
  /** From 1. */
  page: number;
  totalPages: number;
  isLoading: boolean;
  onChange: (page: number) => void;
};

/**
 * Nothing is drawn for 0 or 1 pages. While a page loads both buttons are locked, so presses cannot
 * run ahead of the list.
 */
export const Pager = ({ page, totalPages, isLoading, onChange }: PagerProps) =>
  totalPages > 1 ? (
    <View style={styles.row}>
      <Button
        title="Anterior"
        variant="ghost"
        fullWidth={false}
        disabled={isLoading || page <= 1}
        onPress={() => onChange(page - 1)}
      />
      <Text variant="caption" tone="muted" aria-live="polite">
        Página {page} de {totalPages}
      </Text>
      <Button
        title="Siguiente"
        variant="ghost"
        fullWidth={false}
        disabled={isLoading || page >= totalPages}
        onPress={() => onChange(page + 1)}
      />
    </View>
  ) : null;

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.sm,
  },
});
