/*
 * Draws the visit of a table in one of three ways: nothing, a warning with a button to read it
 * again, or the account with its notes and one button. The query from useManagedVisit decides
 * between them, and the account's status decides whether that button closes or reopens. The
 * version on screen goes along with the press, so the request names the state that the person
 * acted on.
 */
import { StyleSheet, View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { Button, Callout, listSummary, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { type ManagedVisit, useManagedVisit } from './useManagedVisit';

type ManagedVisitCardProps = {
  tableId: string;
  /** Of a table that is joined to the one on screen. */
  joinedCode?: string;
};

/** The account that a party has at its table, and the way to close or reopen it. */
export function ManagedVisitCard({ tableId, joinedCode }: ManagedVisitCardProps) {
  // All hooks run before the first early return, because React needs them in the same order at
  // each render.
  const isAllowed = useCan('POS_CREATE_ORDER');
  const { query, transition } = useManagedVisit(tableId, isAllowed);
  const { data: visit, isError, isPending, isFetching, errorUpdateCount, refetch } = query;
  // While a first answer that failed is asked for again, the query counts as new.
  const isUnverified = isError || (isPending && errorUpdateCount > 0);
  // The value watched is true while the visit is unverified and the account's status otherwise. It
  // changes when the refresh button gives way to the other one, and when closing turns into
  // reopening; the result then holds that button in its loading state.
  const hasNewButton = useChangedJustNow(isUnverified || visit?.account?.status);

  // The same permission switches the query off, so nothing was asked for either.
  if (!isAllowed) return null;
  // This comes before the look at the visit: after a failed refetch the earlier data is still
  // there, and its version may be out of date.
  if (isUnverified) {
    return (
      <View style={styles.visit}>
        <Callout
          variant="warning"
          title="Visita sin verificar"
          description="Actualiza la cuenta antes de cambiar su estado."
        />
        <Button
          title="Actualizar visita"
          variant="secondary"
          loading={isFetching}
          onPress={() => void refetch()}
        />
      </View>
    );
  }
  // Covers a first read that is still under way, a table without a visit, and a visit without an
  // account.
  if (!visit?.account) return null;

  const { status, settlementInProgress, version } = visit.account;
  // Any other status counts as one that can be closed.
  const isClosing = status === 'CLOSING';
  // filter(Boolean) drops a missing joinedCode, so three rounds read "Visita de mesa · 3 pedidos"
  // without a stray space.
  return (
    <View style={styles.visit}>
      <Text variant="label" tone="muted" role="heading">
        {`${['Visita de mesa', joinedCode].filter(Boolean).join(' ')} · ${listSummary(visit.rounds.length, null, 'pedidos', 'pedido')}`}
      </Text>
      <VisitNotes visit={visit} isClosing={isClosing} hasFailed={transition.isError} />
      <Button
        title={transitionTitle(settlementInProgress, isClosing)}
        variant="secondary"
        disabled={settlementInProgress}
        loading={transition.isPending || hasNewButton}
        onPress={() =>
          transition.mutate({ action: isClosing ? 'reopen' : 'close', expectedVersion: version })
        }
      />
    </View>
  );
}

type VisitNotesProps = { visit: ManagedVisit; isClosing: boolean; hasFailed: boolean };

/**
 * One of the first two texts is there at any time, by isClosing. The notes on earlier orders and
 * on a failed transition come and go independently of it and of each other.
 */
function VisitNotes({ visit: { legacyOpenOrders }, isClosing, hasFailed }: VisitNotesProps) {
  return (
    <>
      {isClosing ? (
        <Callout
          variant="warning"
          title="Cuenta en proceso de cobro"
          description="Los nuevos pedidos por QR están bloqueados. Reabre la visita si el cliente desea otra ronda."
        />
      ) : (
        <Text variant="caption" tone="muted">
          Los pedidos de esta visita se agrupan en la misma cuenta de mesa.
        </Text>
      )}
      {legacyOpenOrders > 0 ? (
        <Text variant="caption" tone="muted">
          {`Además hay ${listSummary(
            legacyOpenOrders,
            null,
            'pedidos anteriores pendientes; también deben resolverse',
            'pedido anterior pendiente; también debe resolverse',
          )} antes del cierre.`}
        </Text>
      ) : null}
      {hasFailed ? (
        <Text variant="caption" tone="danger">
          La operación no se completó. Actualiza la visita antes de volver a intentarlo.
        </Text>
      ) : null}
    </>
  );
}

function transitionTitle(isPaying: boolean, isClosing: boolean) {
  // Payment is looked at first: with "CLOSING" and a settlement in progress, the title tells of
  // the payment and does not offer to reopen.
  if (isPaying) return 'Cobro en curso…';
  return isClosing ? 'Reabrir para otra ronda' : 'Cerrar visita sin pendientes';
}

const styles = StyleSheet.create({ visit: { gap: space.sm } });
