/*
 * Draws a card with one row for each action it is given, in the order given. Printing the pickup
 * QR and writing to the customer are done right here, because they need only the order; the other
 * actions go to the caller through onPress. Title, icon and colour come from two tables, and an
 * action that is in neither looks like a charge.
 */
import Banknote from 'lucide-react-native/icons/banknote';
import Bike from 'lucide-react-native/icons/bike';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import CircleX from 'lucide-react-native/icons/circle-x';
import QrCode from 'lucide-react-native/icons/qr-code';
import { Fragment } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { buildCustomerChatUrl } from '@/domain/orders/online/customerChat';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { Card, IconRow, openExternalLink, RowSeparator, WHATSAPP_GREEN, WhatsAppIcon } from '@/ui';
import type { Icon } from '@/ui/icon';
import { useKeptClear } from '@/ui/toast/keptClear';
import { colors, space } from '@/ui/tokens';
import { usePrintPickupQr } from '../pickup-ticket/usePrintPickupQr';
import type { OnlineOrderAction } from './onlineOrderActionPlan';

type SecondaryActionsProps = {
  order: OnlineOrder;
  /**
   * Each action is also the key of its row, so the list must not repeat one.
   */
  actions: readonly OnlineOrderAction[];
  /** Charging says how much. */
  chargeTitle?: string;
  /** All but printing and writing to the customer, which need nothing further. */
  onPress?: (action: OnlineOrderAction) => void;
};

export function SecondaryActions({
  order,
  actions,
  chargeTitle = '',
  onPress,
}: SecondaryActionsProps) {
  const { print, isPrinting } = usePrintPickupQr();
  // The other rows aren't kept clear: beside all of them, a notice would find no place on a turned phone.
  const charging = useKeptClear();
  // Below the hooks, which have to run even with no rows. An empty card would still show its
  // padding.
  if (actions.length === 0) return null;

  // Without an onPress the remaining actions do nothing, so a caller may leave it out only when it
  // passes just print or chat.
  function run(action: OnlineOrderAction) {
    if (action === 'print') void print(order);
    else if (action === 'chat') writeTo(order);
    else onPress?.(action);
  }

  // Only printing has a busy state here. Meanwhile its row is dimmed, shows a spinner and has no
  // onPress, so a second tap can't print the ticket twice.
  function rowOf(action: OnlineOrderAction) {
    const isBusy = action === 'print' && isPrinting;
    // "collect" and "charge" are not in TITLES, so they take the caller's text, which carries the
    // amount. A caller that passes either of them has to give chargeTitle, or the row has no
    // words.
    const title = isBusy ? 'Imprimiendo…' : (TITLES[action] ?? chargeTitle);
    return {
      ...(LOOKS[action] ?? CHARGE),
      title,
      dimmed: isBusy,
      trailing: isBusy && <ActivityIndicator size="small" color={colors.textMuted} />,
      onPress: isBusy ? undefined : () => run(action),
    };
  }

  return (
    <Card style={styles.card}>
      {actions.map((action, index) => (
        <Fragment key={action}>
          {index > 0 ? <RowSeparator /> : null}
          <View ref={takesMoney(action) ? charging : undefined}>
            <IconRow titleLines={2} {...rowOf(action)} />
          </View>
        </Fragment>
      ))}
    </Card>
  );
}

/**
 * Picks the row whose place is reported to useKeptClear. There is one ref for the whole card, so
 * it serves a single charging row.
 */
const takesMoney = (action: OnlineOrderAction) => action === 'collect' || action === 'charge';

/**
 * With no address to open, the tap does nothing; TransferReview checks for one beforehand and
 * leaves the row out.
 */
function writeTo(order: OnlineOrder) {
  const url = buildCustomerChatUrl(order);
  if (url) void openExternalLink(url, 'No se pudo abrir WhatsApp');
}

/**
 * Partial, so the compiler doesn't complain about a missing action: a new one needs an entry here
 * and in LOOKS, or it would pass for a charge.
 */
const TITLES: Partial<Record<OnlineOrderAction, string>> = {
  accept: 'Aceptar sin cobrar',
  complete: 'Completar venta',
  'assign-courier': 'Asignar repartidor',
  print: 'Imprimir QR de retiro',
  reject: 'Rechazar pedido',
  cancel: 'Cancelar pedido',
  refund: 'Devolver el pago',
  chat: 'Escribirle por WhatsApp',
};

/**
 * The look of whatever LOOKS doesn't list.
 */
const CHARGE = { icon: Banknote as Icon, tone: colors.success };

/**
 * Red is for the steps that undo something: rejecting, cancelling and giving money back.
 */
const LOOKS: Partial<Record<OnlineOrderAction, { icon: Icon; tone: string }>> = {
  accept: { icon: CircleCheck, tone: colors.accent },
  complete: { icon: CircleCheck, tone: colors.accent },
  'assign-courier': { icon: Bike, tone: colors.accent },
  print: { icon: QrCode, tone: colors.accent },
  reject: { icon: CircleX, tone: colors.danger },
  cancel: { icon: CircleX, tone: colors.danger },
  refund: { icon: CircleX, tone: colors.danger },
  chat: { icon: WhatsAppIcon, tone: WHATSAPP_GREEN },
};

const styles = StyleSheet.create({ card: { paddingVertical: space.xs } });
