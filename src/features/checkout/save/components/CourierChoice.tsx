/*
 * Lists the couriers of the business so that one can be picked for a delivery. Permission, load
 * error, loading, an empty list and a list with nobody available are tested in that order, and
 * each shows a message or skeleton instead of the rows. The choice is not kept here: chosenId
 * comes in from the parent, and a press sends the courier's id back through onToggle.
 */
import Check from 'lucide-react-native/icons/check';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { useCouriers } from '@/domain/orders/couriers/courierQueries';
import type { Courier } from '@/domain/orders/couriers/types';
import { SkeletonList, Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';

/**
 * Label and dot colour for each status; the label also goes, in lower case, into the row's spoken
 * name, as in "Repartidor, disponible".
 */
const STATUS: Record<Courier['status'], { label: string; color: string }> = {
  AVAILABLE: { label: 'Disponible', color: colors.success },
  BUSY: { label: 'En una entrega', color: colors.warning },
  OFFLINE: { label: 'Desconectado', color: colors.textFaint },
};

type CourierChoiceProps = { chosenId: string | null; onToggle: (id: string) => void };

export function CourierChoice({ chosenId, onToggle }: CourierChoiceProps) {
  const mayAssign = useCan('DELIVERY_ASSIGN');
  // The default [] also stands in while loading or after an error, so those two cases must be
  // tested before the length; otherwise a failed load would read as a business without couriers.
  const { data: couriers = [], isLoading, isError } = useCouriers(mayAssign);
  if (!mayAssign) {
    return (
      <Text tone="muted">
        Tu rol no puede asignar repartidores. Podés publicarlo a la bolsa o despacharlo después.
      </Text>
    );
  }
  if (isError) {
    return (
      <Text style={styles.warning}>
        No se pudo cargar la lista de repartidores. Podés publicarlo a la bolsa y reintentar.
      </Text>
    );
  }
  if (isLoading) return <SkeletonList rows={2} />;
  if (couriers.length === 0) {
    return <Text tone="muted">No hay repartidores cargados en este negocio.</Text>;
  }
  // One available courier is enough to show the whole list, busy and offline ones included.
  if (!couriers.some(({ status }) => status === 'AVAILABLE')) {
    return (
      <Text style={styles.warning}>
        Ningún repartidor disponible ahora. Podés publicarlo a la bolsa o despacharlo después.
      </Text>
    );
  }
  // The list has a height limit inside a longer form, hence nestedScrollEnabled, which Android
  // needs to scroll it within another scroller. With "handled", a tap on a row counts even while
  // the keyboard is open.
  return (
    <ScrollView nestedScrollEnabled keyboardShouldPersistTaps="handled" style={styles.list}>
      <View role="radiogroup" aria-label="Elegir repartidor" style={styles.couriers}>
        {couriers.map((courier) => (
          <CourierRow
            key={courier.id}
            courier={courier}
            isChosen={courier.id === chosenId}
            onPress={() => onToggle(courier.id)}
          />
        ))}
      </View>
    </ScrollView>
  );
}

type CourierRowProps = { courier: Courier; isChosen: boolean; onPress: () => void };

function CourierRow({ courier, isChosen, onPress }: CourierRowProps) {
  const appColor = useAppColor();
  // Any status but AVAILABLE disables the press and dims the row.
  const isFree = courier.status === 'AVAILABLE';
  // Using || rather than ?? makes an empty name fall back too.
  const name = courier.name || 'Repartidor';
  // A status missing from the table at run time is shown as OFFLINE; the row is disabled as well,
  // since isFree is then false.
  const { label, color } = STATUS[courier.status] ?? STATUS.OFFLINE;
  return (
    <Pressable
      role="radio"
      aria-label={`${name}, ${label.toLowerCase()}`}
      aria-checked={isChosen}
      aria-selected={isChosen}
      aria-disabled={!isFree}
      disabled={!isFree}
      onPress={onPress}
      style={({ pressed }) => [
        styles.courier,
        isChosen && { borderColor: appColor, backgroundColor: withAlpha(appColor, 0.14) },
        pressed && styles.pressed,
        !isFree && styles.taken,
      ]}
    >
      <View style={[styles.dot, { backgroundColor: color }]} />
      <Text numberOfLines={1} style={styles.name}>
        {name}
      </Text>
      <Text variant="caption" style={{ color }}>
        {label}
      </Text>
      {isChosen ? <Check size={18} color={appColor} /> : null}
    </Pressable>
  );
}

/**
 * Rows are at least 48 high and the list at most 160: three rows take 144 before gaps, while four
 * need 192 and scroll.
 */
const styles = StyleSheet.create({
  warning: { color: colors.warning },
  list: { maxHeight: 160 },
  couriers: { gap: space.xs },
  courier: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    outlineOffset: -2,
  },
  dot: { width: 8, height: 8, borderRadius: 4 },
  name: { flex: 1, fontWeight: font.weight.medium },
  pressed: { opacity: 0.8 },
  taken: { opacity: 0.5 },
});
