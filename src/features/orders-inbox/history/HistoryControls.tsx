/*
 * Draws the search field and the status chips above the ticket history. It keeps no state of its
 * own: the text and the chosen status come in as props, and each edit or tap goes back through the
 * setters. The two parts stand one above the other, or side by side on a low screen.
 */
import { StyleSheet, View } from 'react-native';
import { rowColumn } from '@/shell/pages/pageLayout';
import { Chip, ChipRow, SearchField, useAppColor } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { colors, space } from '@/ui/tokens';
import { type HistoryStatus, ORDER_HISTORY_STATUS_FILTERS } from './historyFilters';

type HistoryControlsProps = {
  search: string;
  setSearch: (search: string) => void;
  status: HistoryStatus;
  setStatus: (status: HistoryStatus) => void;
};

export function HistoryControls({ search, setSearch, status, setStatus }: HistoryControlsProps) {
  const appColor = useAppColor();
  const { isLow } = useBreakpoint();
  return (
    <View style={[rowColumn, styles.controls, isLow && styles.oneLine]}>
      <View style={isLow && styles.half}>
        <SearchField
          placeholder="Buscar por N° de pedido…"
          aria-label="Buscar por N° de pedido"
          autoCapitalize="none"
          focusColor={appColor}
          clearLabel="Borrar búsqueda"
          value={search}
          onChangeText={setSearch}
        />
      </View>
      <View role="group" aria-label="Estado" style={isLow && styles.half}>
        <ChipRow bg={colors.bg}>
          {ORDER_HISTORY_STATUS_FILTERS.map(({ label, value }) => (
            <Chip
              key={value}
              label={label}
              active={value === status}
              onPress={() => setStatus(value)}
            />
          ))}
        </ChipRow>
      </View>
    </View>
  );
}

/**
 * Each half takes an equal share of the line, and its minimum width of 0 lets it shrink below its
 * content, so a long row of chips does not push the search field aside.
 */
const styles = StyleSheet.create({
  controls: { gap: space.sm, paddingBottom: space.sm },
  // A turned phone has no room for two.
  oneLine: { flexDirection: 'row', alignItems: 'center' },
  half: { flex: 1, minWidth: 0 },
});
