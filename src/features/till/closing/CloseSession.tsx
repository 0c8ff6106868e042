/*
 * Draws the form that closes one till session, from what is still unsettled, through the cash to
 * expect and the amount counted, to the notes and the final button. The flow hook supplies the
 * figures, the typed texts and the decisions; the component shows them and hands input back
 * through the hook's setters. While the hook is still reading, a skeleton takes the form's place.
 * A blind count replaces the expected cash with a callout, and Verdict appears whenever the hook
 * supplies a variance.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { useCan } from '@/core/permissions/grants';
import { useCurrentUser } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import type { PosSession } from '@/domain/open-till/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import type { CashVariance } from '@/domain/till/cashVariance';
import { useColleaguesTill } from '@/domain/till/sessionOwnerLabel';
import { UnsentCashLine } from '@/domain/till/UnsentCashLine';
import {
  Button,
  Callout,
  FormSheet,
  MoneyTextField,
  SkeletonList,
  Text,
  TextField,
  tabularNums,
} from '@/ui';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { useHasUnread } from '@/ui/money/unreadNumbers';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { CourierCashBlock } from './components/CourierCashBlock';
import { OpenOrdersBlock } from './components/OpenOrdersBlock';
import { UnheardAccountsBlock } from './components/UnheardAccountsBlock';
import { UnsentOrdersBlock } from './components/UnsentOrdersBlock';
import { endsCart } from './endsCart';
import { useCloseSessionFlowState } from './useCloseSessionFlowState';

/**
 * The same onClose goes to the sheet, to the flow hook and, as onLeave, to the blocks that can
 * lead to another screen.
 */
type CloseSessionProps = { session: PosSession; onClose: () => void };

/** The cashier counts the drawer, and the till closes with what they found. */
export function CloseSession({ session, onClose }: CloseSessionProps) {
  const { data: settings } = useBranchSettings(session.locationId);
  const userId = useCurrentUser()?.id;
  // An empty cart stops at the length check, so endsCart is asked only about a cart that has items
  // to lose.
  const losesProducts = useActiveOrderStore(
    (cart) => cart.items.length > 0 && endsCart(cart, userId, settings),
  );
  // The cart belongs to the session active here, so closing a colleague's till must not warn about
  // it. Ids are compared, not objects, and with no active session the answer is false.
  const isOwn = useSessionStore(({ activeSession }) => activeSession?.id === session.id);
  const whose = useColleaguesTill(session);
  const flow = useCloseSessionFlowState(session, onClose);
  const { rows, isUnknown } = flow.couriers;
  // Joins into one string what can arrive late and add or remove rows. Two open orders, no unheard
  // accounts, one courier, a good read and no need of a manager give "2 0 1 false false". The
  // spaces keep 1 and 12 apart from 11 and 2. Being a string, it stays equal between renders while
  // these values stay the same, so typing a note does not change it.
  const arrived = `${flow.openOrders.length} ${flow.unheard.length} ${rows.length} ${isUnknown} ${flow.needsManager}`;
  // This return has to stay below the hooks, which must run in the same order on each render.
  // Until the reading ends there is neither a field to count into nor a button to close with.
  if (flow.isReading) {
    return (
      <FormSheet title="Cerrar caja" description={whose} onClose={onClose}>
        <SkeletonList rows={5} />
      </FormSheet>
    );
  }
  // An expected amount of null is shown as a dash, so that an unknown sum is not taken for zero.
  // In a blind count the sum of unsent cash is not written either: the cashier learns only that
  // such sales exist and that their money has to be counted. When the expected cash changes
  // meanwhile, a blind cashier is sent back to the count, others to the difference. The button
  // leaves its state to the flow, through canClose and isClosing.
  return (
    <FormSheet title="Cerrar caja" description={whose} onClose={onClose}>
      {/* What the service tells late moves all that is below it. */}
      <SettlingRows order={arrived} style={styles.form}>
        {isOwn && losesProducts ? (
          <Text style={styles.warning}>
            Tenés una orden sin cobrar en el terminal — se perderá al cerrar.
          </Text>
        ) : null}
        <OpenOrdersBlock session={session} openOrders={flow.openOrders} onLeave={onClose} />
        <UnheardAccountsBlock accounts={flow.unheard} onLeave={onClose} />
        <UnsentOrdersBlock tillId={session.id} />
        <CourierCashBlock
          couriers={flow.couriers.rows}
          isUnknown={flow.couriers.isUnknown}
          onRetry={flow.couriers.retry}
          isBlind={flow.isBlind}
          onChange={flow.couriers.setKept}
          onLeave={onClose}
        />
        {flow.isBlind ? (
          <Callout
            title="Conteo a ciegas"
            description={`Contá el efectivo del cajón y anotalo. El total del sistema y la diferencia no se muestran acá.${
              flow.unsentCash > 0 ? ' Hay ventas sin subir: contá también ese dinero.' : ''
            }`}
          />
        ) : (
          <View style={styles.expected}>
            <Text variant="label" tone="muted">
              Efectivo esperado
            </Text>
            <Text variant="heading" style={tabularNums}>
              {flow.expected === null ? '—' : formatCLP(flow.expected)}
            </Text>
            <UnsentCashLine cash={flow.unsentCash} />
            {flow.couriers.total.greaterThan(0) ? (
              <Text variant="caption" style={styles.warning}>
                {`Sin ${formatCLP(flow.couriers.total)} que tienen los repartidores`}
              </Text>
            ) : null}
          </View>
        )}
        <MoneyTextField
          label="Efectivo contado"
          placeholder="0"
          value={flow.counted}
          onChangeText={flow.setCounted}
        />
        {flow.isCorrected ? (
          <Callout
            variant="warning"
            title="El efectivo esperado cambió"
            description={`Mientras contabas entró o salió dinero de esta caja. ${
              flow.isBlind ? 'Revisá lo contado' : 'Revisá la diferencia'
            } y volvé a cerrar.`}
          />
        ) : null}
        {flow.variance ? <Verdict variance={flow.variance} /> : null}
        {flow.needsManager ? (
          <Text aria-live="polite" style={styles.warning}>
            Un encargado puede cerrarla desde "Supervisión de cajas", en su dispositivo.
          </Text>
        ) : null}
        <TextField
          label="Notas de cierre (opcional)"
          placeholder="Ej. faltante justificado…"
          value={flow.notes}
          onChangeText={flow.setNotes}
        />
        <Button
          title="Cerrar caja"
          variant="danger"
          loading={flow.isClosing}
          disabled={!flow.canClose}
          onPress={flow.close}
        />
      </SettlingRows>
    </FormSheet>
  );
}

/**
 * Tells how the count compares with the expected cash and, below it, whether closing with that
 * difference needs a permission. Both parts come and go together when a number is unread.
 */
function Verdict({ variance }: { variance: CashVariance }) {
  // Here the permission only hides or shows the caption under the verdict. A balanced till shows
  // no caption, whoever is closing it.
  const mayForce = useCan('POS_CLOSE_SESSION_FORCE');
  // Without a number that was refused, the drawer seems to lack it.
  const isUncounted = useHasUnread();
  const { title, hint, isBalanced } = variance;
  // The variance carries the name of a colour token, not a colour. One lookup serves the title in
  // full, the border at 0.4 and the background at 0.1.
  const color = colors[variance.color];
  // Placed after both hooks, so that a number becoming readable or unreadable does not change how
  // many hooks run.
  if (isUncounted) return null;
  return (
    <>
      <View
        aria-live="polite"
        style={[
          styles.verdict,
          { borderColor: withAlpha(color, 0.4), backgroundColor: withAlpha(color, 0.1) },
        ]}
      >
        <Text style={[styles.title, { color }]}>{title}</Text>
        <Text variant="caption" tone="muted">
          {hint}
        </Text>
      </View>
      {isBalanced || mayForce ? null : (
        <Text variant="caption" style={styles.warning}>
          Cerrar con diferencia requiere permiso de cierre forzado; puede que el servidor lo
          rechace.
        </Text>
      )}
    </>
  );
}

/**
 * The verdict style sets a border width without a colour, because the colour depends on the
 * variance and is added where the box is drawn.
 */
const styles = StyleSheet.create({
  form: { gap: space.lg },
  warning: { color: colors.warning },
  expected: { gap: space.xs },
  verdict: { gap: space.xs, padding: space.md, borderRadius: radius.md, borderWidth: 1 },
  title: { fontWeight: font.weight.bold },
});
