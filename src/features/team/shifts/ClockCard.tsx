/*
 * Shows the clock to those who may use it. With an open shift the card gives way to the panel of
 * that shift, otherwise it tells what is known and offers to start one. Both get the same result
 * of useManageShifts, so state and buttons come from one place.
 */
import Clock from 'lucide-react-native/icons/clock';
import { StyleSheet, View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { Button, Card, IconTile, Text, useAppColor } from '@/ui';
import { font, space } from '@/ui/tokens';
import { ActiveShift } from './components/ActiveShift';
import { useManageShifts } from './useManageShifts';

/** Where people clock in and out, and take their breaks. */
export function ClockCard() {
  // The check stands in a component of its own, so the shifts aren't asked for on behalf of people
  // who can't clock in.
  const canClock = useCan(PERMISSIONS.STAFF_SHIFT_CLOCK);
  return canClock ? <OwnClock /> : null;
}

/**
 * Each pair is a title and its hint. The blank hint still takes up a line while the shift is
 * looked for.
 */
const SEARCHING = ['Buscando tu turno…', ' '];
const NO_SHIFT = ['Sin turno abierto', 'Fichá para empezar a registrar tu jornada.'];
const UNKNOWN = ['No pudimos leer tu turno', 'Si ya fichaste, sigue abierto.'];

function OwnClock() {
  const shifts = useManageShifts();
  const color = useAppColor();
  const { activeShift } = shifts;
  if (activeShift) return <ActiveShift shifts={shifts} clockedInAt={activeShift.clockedInAt} />;
  // The order matters: data is missing during the first load as well, and without asking for
  // isLoading first that would show as a failure.
  const [title, hint] = shifts.isLoading ? SEARCHING : shifts.isKnown ? NO_SHIFT : UNKNOWN;
  return (
    <Card style={styles.card}>
      <View style={styles.heading}>
        <IconTile icon={Clock} tint={color} />
        <View style={styles.texts}>
          <Text style={styles.title}>{title}</Text>
          <Text variant="caption" tone="muted">
            {hint}
          </Text>
        </View>
      </View>
      <Button
        title="Iniciar turno"
        // Whoever is at work already would clock in a second time.
        loading={shifts.isPending || shifts.isLoading}
        onPress={shifts.clockIn}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.lg },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  texts: { flex: 1, gap: 2 },
  title: { fontWeight: font.weight.bold },
});
