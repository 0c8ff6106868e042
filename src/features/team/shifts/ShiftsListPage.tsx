/*
 * Lists the open shifts and then the past ones under the clock card. Both kinds go into one flat
 * list, and each part gets its heading from its first row, not from a section of its own.
 */
import Clock from 'lucide-react-native/icons/clock';
import { StyleSheet } from 'react-native';
import { ListPage } from '@/shell/pages/ListPage';
import { RowSeparator, Text } from '@/ui';
import { font, space } from '@/ui/tokens';
import { ClockCard } from './ClockCard';
import { OpenShiftRow } from './components/OpenShiftRow';
import { PastShiftRow } from './components/PastShiftRow';
import { useShiftsPageState } from './useShiftsPageState';

export function ShiftsListPage() {
  const { query, active, past, summary } = useShiftsPageState();
  // The keys are the shift objects themselves. An empty part adds the key undefined, which matches
  // no row, so its heading doesn't appear.
  const headings = new Map([
    [past[0], 'Anteriores'],
    [active[0], `En turno ahora · ${active.length}`],
  ]);
  return (
    <ListPage
      title="Turnos"
      summary={summary}
      intro={<ClockCard />}
      query={query}
      rows={[...active, ...past]}
      separator="none"
      renderRow={(shift) => {
        const heading = headings.get(shift);
        // This compares by identity, too: rows must hold the same objects as active, not copies,
        // or open shifts would be drawn as past ones.
        const Row = active.includes(shift) ? OpenShiftRow : PastShiftRow;
        return (
          <>
            {heading ? (
              <Text role="heading" style={styles.heading}>
                {heading}
              </Text>
            ) : (
              <RowSeparator inset={56} />
            )}
            <Row shift={shift} />
          </>
        );
      }}
      errorLabel="No se pudieron cargar los turnos."
      emptyLabel="Todavía no hay turnos registrados."
      emptyIcon={Clock}
    />
  );
}

const styles = StyleSheet.create({
  heading: { paddingTop: space.lg, paddingBottom: space.sm, fontWeight: font.weight.bold },
});
