/*
 * Shows a sheet where somebody picks a free courier and gives them either an order or a delivery
 * that another courier had. The chosen id lives in AssignCourier and goes down to CourierChoice,
 * which lists the couriers and reports each press back up. Both read the same courier query, so a
 * fresh list changes the cards and the button together. Once the write succeeds, a toast,
 * onAssigned and onClose follow in that order; a failed one is shown and skips all three.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { addToast } from '@/core/notices/addToast';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { Button, FailureNote, FormSheet, Text } from '@/ui';
import { ChoiceCard } from '@/ui/select/ChoiceCard';
import { font, space } from '@/ui/tokens';
import { useAssignDelivery, useCouriers, useReassignDelivery } from './courierQueries';
import { maySendCourier } from './maySendCourier';
import { NO_COURIERS } from './noCouriersText';
import { showDeliveryFailure } from './showDeliveryFailure';
import type { Courier } from './types';

/**
 * With both ids, reassignId wins; with neither, confirming sends nothing.
 */
type AssignCourierProps = {
  /** The order that needs a courier. */
  posOrderId?: string;
  /** The delivery that goes to another courier instead. */
  reassignId?: string;
  orderLabel?: string;
  onAssigned: () => void;
  onClose: () => void;
};

/**
 * Keyed by any string, so that a status without a label here can fall back to its raw value on the
 * card.
 */
const STATUS_LABELS: Readonly<Record<string, string>> = {
  AVAILABLE: 'Disponible',
  BUSY: 'Ocupado',
  OFFLINE: 'Desconectado',
};

const isAvailable = (status: Courier['status']) => status === 'AVAILABLE';

export function AssignCourier({
  posOrderId,
  reassignId,
  orderLabel,
  onAssigned,
  onClose,
}: AssignCourierProps) {
  // Just the id is kept; its status is looked up in the latest list at each render. If the chosen
  // courier turns from AVAILABLE to BUSY, their card stays checked, but the button is disabled, as
  // it is while no list has loaded.
  const [courierId, setCourierId] = useState<string | null>(null);
  // Somebody else may have sent the chosen one off meanwhile.
  const isFree = useCouriers().data?.some(
    ({ id, status }) => id === courierId && isAvailable(status),
  );
  const client = useQueryClient();
  const assign = useAssignDelivery();
  const reassign = useReassignDelivery();
  const { run, isRunning: isSaving } = useOneAtATime();
  const isMounted = useIsMounted();

  async function confirm() {
    if (!courierId) return;
    try {
      // Only a first assignment asks maySendCourier beforehand. Where that says no, confirm ends
      // without a toast and without closing the sheet. Awaiting mutateAsync, unlike mutate, brings
      // a failed write to the catch below.
      if (reassignId) await reassign.mutateAsync({ id: reassignId, courierId });
      else if (posOrderId && (await maySendCourier(client, posOrderId)))
        await assign.mutateAsync({ posOrderId, courierId });
      else return;
    } catch (error) {
      showDeliveryFailure(error, reassignId ? 'No se pudo reasignar' : 'No se pudo asignar');
      return;
    }
    addToast({
      title: reassignId ? 'Entrega reasignada' : 'Repartidor asignado',
      color: 'success',
    });
    // The caller hears of the assignment even if the sheet was dismissed during the write, because
    // the courier has it all the same. Closing is left out then: this sheet is gone already.
    onAssigned();
    if (isMounted()) onClose();
  }

  const action = reassignId ? 'Reasignar' : 'Asignar';
  return (
    <FormSheet title={reassignId ? 'Reasignar entrega' : 'Asignar repartidor'} onClose={onClose}>
      {orderLabel ? (
        <Text variant="caption" tone="muted">
          Pedido {orderLabel}
        </Text>
      ) : null}
      <CourierChoice value={courierId} onChange={setCourierId} />
      <Button
        title={isSaving ? 'Guardando…' : action}
        loading={isSaving}
        disabled={!isFree}
        onPress={() => void run(confirm)}
      />
    </FormSheet>
  );
}

type CourierChoiceProps = { value: string | null; onChange: (id: string) => void };

function CourierChoice({ value, onChange }: CourierChoiceProps) {
  const { data: couriers, isPending, refetch } = useCouriers();
  if (isPending) return <Text tone="muted">Cargando repartidores…</Text>;
  // A later read that fails keeps the earlier list in the cache, so this shows only when there is
  // no list at all.
  if (!couriers) {
    const retry = { label: 'Reintentar', onPress: () => void refetch() };
    return (
      <FailureNote failure={{ title: 'No se pudieron cargar los repartidores.', action: retry }} />
    );
  }
  if (!couriers.length) {
    return <Text tone="muted">{NO_COURIERS}</Text>;
  }
  return (
    <View role="radiogroup" aria-label="Repartidor" style={styles.couriers}>
      {couriers.map((courier) => (
        <CourierPick
          key={courier.id}
          courier={courier}
          isChosen={courier.id === value}
          onPress={() => onChange(courier.id)}
        />
      ))}
    </View>
  );
}

type CourierPickProps = { courier: Courier; isChosen: boolean; onPress: () => void };

function CourierPick({ courier, isChosen, onPress }: CourierPickProps) {
  const { name, email, vehicleType, status } = courier;
  const isFree = isAvailable(status);
  const statusLabel = STATUS_LABELS[status] ?? status;
  // An empty name counts as missing, too, and gives way to the email.
  const title = name || email || 'Repartidor';
  return (
    <ChoiceCard
      label={`${title}, ${statusLabel}`}
      isChecked={isChosen}
      disabled={!isFree}
      style={!isFree && styles.taken}
      onPress={onPress}
    >
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {title}
        </Text>
        {vehicleType ? (
          <Text variant="caption" tone="muted" numberOfLines={1}>
            {vehicleType}
          </Text>
        ) : null}
      </View>
      <Text variant="caption" tone={isFree ? 'success' : 'faint'}>
        {statusLabel}
      </Text>
    </ChoiceCard>
  );
}

const styles = StyleSheet.create({
  couriers: { gap: space.sm },
  texts: { flex: 1, gap: 2 },
  name: { fontWeight: font.weight.medium },
  taken: { opacity: 0.5 },
});
