import Clock from 'lucide-react-native/icons/clock';
import { type ComponentType, Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { groupShifts, type StaffShift } from '@/domain/people/shifts/staffShift';
import { PlainPage } from '@/shell/pages/PlainPage';
import { RowSeparator, StateView, Text } from '@/ui';
import { font, space } from '@/ui/tokens';
import { ClockCard } from './ClockCard';
import { OpenShiftRow } from './components/OpenShiftRow';
import { PastShiftRow } from './components/PastShiftRow';
import { useShiftsPageState } from './useShiftsPageState';

export function ShiftsListPage() {
  const { items, isLoading, isError, summary, refetch, pulling } = useShiftsPageState();
  const { active, past } = groupShifts(items);
  return (
    <PlainPage title="Turnos" description={summary} pulling={pulling}>
      <ClockCard />
      <StateView
        loading={isLoading}
        error={isError}
        errorLabel="No se pudieron cargar los turnos."
        onRetry={() => void refetch()}
        empty={items.length === 0}
        emptyLabel="Todavía no hay turnos registrados."
        emptyIcon={Clock}
      >
        <Group title={`En turno ahora · ${active.length}`} shifts={active} Row={OpenShiftRow} />
        <Group title="Anteriores" shifts={past} Row={PastShiftRow} />
      </StateView>
    </PlainPage>
  );
}

type GroupProps = {
  title: string;
  shifts: readonly StaffShift[];
  Row: ComponentType<{ shift: StaffShift }>;
};

function Group({ title, shifts, Row }: GroupProps) {
  if (shifts.length === 0) return null;
  return (
    <View>
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      {shifts.map((shift, index) => (
        <Fragment key={shift.id}>
          {index > 0 ? <RowSeparator inset={56} /> : null}
          <Row shift={shift} />
        </Fragment>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  title: { paddingBottom: space.sm, fontWeight: font.weight.bold },
});
