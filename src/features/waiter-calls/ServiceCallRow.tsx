/*
 * Shows one service call as a card with its table, age, kind and note, and lets the user
 * acknowledge or resolve it. Both buttons go through one function, which first takes the call out
 * of the incoming queue and then sends the change. If that fails, the error is shown, the call is
 * handed back to the queue's logic and the list is asked to refresh. The age comes from the time
 * passed in, so the card needs no timer.
 */
import { StyleSheet, View } from 'react-native';
import { minutesSinceIso } from '@/core/dates/dates';
import { useErrorToast } from '@/core/errors/errorToast';

import { LongNote } from '@/domain/orders/LongNote';
import { incomingCallsStore } from '@/domain/room/service-calls/incomingCallsStore';
import { serviceCallKind } from '@/domain/room/service-calls/serviceCallKinds';

import {
  type ServiceCall,
  useAcknowledgeServiceCall,
  useResolveServiceCall,
} from '@/domain/room/service-calls/serviceCallQueries';
import { bringBackLater } from '@/domain/room/service-calls/useTableServiceCallsRealtime';
import { Button, IconTile, Text } from '@/ui';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';

type ServiceCallRowProps = {
  call: ServiceCall;
  /** Milliseconds. */
  now: number;
  /**
   * Called only after a failed action.
   */
  onRefresh: () => void;
};

export function ServiceCallRow({ call, now, onRefresh }: ServiceCallRowProps) {
  const { label, tone, icon } = serviceCallKind(call.kind);
  const color = colors[tone];
  // Any status but ACKNOWLEDGED is drawn as waiting. Once attended, the card loses its Atender
  // button and resolving becomes the primary action.
  const isAttended = call.status === 'ACKNOWLEDGED';
  const acknowledge = useAcknowledgeServiceCall();
  const resolve = useResolveServiceCall();
  const showError = useErrorToast();
  // Covers both actions, so a call can't be resolved while its acknowledgement is under way. Each
  // row has its own mutations, so the other cards stay usable, and only the pressed button shows
  // progress.
  const isBusy = acknowledge.isPending || resolve.isPending;

  // Takes either mutation, as both are run with just the id of the call. Errors end here: the
  // button ignores the returned promise, so a rethrown one would go unhandled.
  async function run(action: typeof acknowledge) {
    if (isBusy) return;
    // Whoever answers it here needs no sheet that asks for it.
    incomingCallsStore.dismiss(call.id);
    try {
      // Awaited so that a rejection reaches the catch below. The dismissal above doesn't wait for
      // it, which clears the prompt at once even on a slow connection.
      await action.mutateAsync(call.id);
    } catch (error) {
      showError(error);
      // Makes up for the early dismissal: the call wasn't taken after all, so it must be able to
      // ask for attention again.
      bringBackLater(call.id);
      // The failure may mean that the list is out of date, for example because someone else has
      // already resolved the call.
      onRefresh();
    }
  }

  return (
    <View
      style={[
        styles.card,
        { backgroundColor: withAlpha(color, 0.08), borderColor: withAlpha(color, 0.2) },
      ]}
    >
      <View style={[styles.bar, { backgroundColor: color }]} />
      <View style={styles.row}>
        <Text variant="subtitle" style={styles.table}>
          {`Mesa ${call.tableCode}`}
        </Text>
        <Text variant="caption" tone="muted">
          {ageText(minutesSinceIso(call.createdAt, now))}
        </Text>
      </View>
      <View style={styles.row}>
        <IconTile icon={icon} tint={color} size={40} />
        <View style={styles.fill}>
          <Text style={styles.strong}>{label}</Text>
          <Text variant="caption" style={{ color: isAttended ? colors.info : color }}>
            {isAttended ? 'En atención' : 'Por atender'}
          </Text>
        </View>
      </View>
      {call.note ? (
        <View style={[styles.note, { backgroundColor: withAlpha(color, 0.08) }]}>
          <Text variant="caption" tone="muted">
            Nota del cliente
          </Text>
          <LongNote note={call.note} />
        </View>
      ) : null}
      <View style={styles.row}>
        {isAttended ? null : (
          <Button
            title="Atender"
            accessibilityLabel={`Atender llamada de mesa ${call.tableCode}`}
            size="md"
            loading={acknowledge.isPending}
            disabled={isBusy}
            style={styles.fill}
            onPress={() => run(acknowledge)}
          />
        )}
        <Button
          title="Marcar resuelta"
          accessibilityLabel={`Resolver llamada de mesa ${call.tableCode}`}
          variant={isAttended ? 'primary' : 'secondary'}
          size="md"
          loading={resolve.isPending}
          disabled={isBusy}
          style={styles.fill}
          onPress={() => run(resolve)}
        />
      </View>
    </View>
  );
}

/**
 * Zero minutes gives "Recién", and 1 gives "Hace 1 min". The abbreviation needs no plural.
 */
const ageText = (minutes: number) => (minutes === 0 ? 'Recién' : `Hace ${minutes} min`);

/**
 * The coloured bar is positioned absolutely along the left edge, and overflow hidden cuts it to
 * the card's rounded corners.
 */
const styles = StyleSheet.create({
  card: {
    gap: space.md,
    padding: space.lg,
    borderRadius: radius.lg,
    borderWidth: 1,
    overflow: 'hidden',
  },
  bar: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 4 },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  fill: { flex: 1 },
  table: { flex: 1, fontWeight: font.weight.bold },
  strong: { fontWeight: font.weight.bold },
  note: { gap: space.xs, padding: space.md, borderRadius: radius.md },
});
