/*
 * Puts a cart that belongs to somebody else in front of the cashier, who can either empty it or
 * take it over. Lines, totals and guest are read from the active order store and only displayed,
 * so nothing here edits them. Both answers are plain press handlers: no state in this component
 * records that one was given, and it doesn't navigate away by itself. Codes scanned meanwhile go
 * to refuseInBetween instead of adding products to the cart.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { useCan } from '@/core/permissions/grants';
import { draftItemPrice } from '@/domain/orders/linePrice';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { cartGuest } from '@/domain/sales/cart/cartGuest';
import type { CartOwner } from '@/domain/sales/cart/types';
import { useOrderBaseTotals } from '@/domain/sales/cart/useOrderBaseTotals';
import {
  moneyOnCartText,
  useMoneyOnCart,
} from '@/domain/sales/checkout/earlier-attempts/useMoneyOnCart';
import {
  CART_ANSWERS,
  emptyColleaguesCart,
  WHERE_MONEY_STAYS,
  whoseCartTitle,
} from '@/domain/sales/checkout/settleColleaguesCart';
import { refuseInBetween } from '@/domain/sales/scanning/refusedScans';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { Button, Callout, DetailCard, DetailRow, Screen, Text } from '@/ui';
import { useKeptClear } from '@/ui/toast/keptClear';
import { space } from '@/ui/tokens';
import { WedgeScanner } from '../scan/WedgeScanner';

/** Stands in the terminal's place: what the next guest has must not join it by itself, nor be charged with it. */
export function ColleaguesCart({ colleague }: { colleague: CartOwner }) {
  const items = useActiveOrderStore((cart) => cart.items);
  const takeOver = useActiveOrderStore((cart) => cart.takeOver);
  const maySeeAddress = useCan('CUSTOMERS_VIEW');
  // The selector closes over maySeeAddress, so the grant has to be read first, and a render after
  // it changes works the text out again. With no text the line is left out.
  const guest = useActiveOrderStore((cart) => cartGuest(cart, maySeeAddress));
  // Taken from the order's totals, not added up from the rows below. The discount is an object,
  // which is truthy even at zero, so its row is hidden by isZero().
  const { discountAmt, total } = useOrderBaseTotals();
  // Stands above the buttons when there is any, so that the cashier reads of the money before
  // answering.
  const money = useMoneyOnCart();
  // Attached to the row with the two answers alone: that row, not the whole screen, is what the
  // toast code is given to keep clear.
  const question = useKeptClear();
  return (
    <Screen
      header={
        <SubAppHeader title="Rurezo" description="Hay una venta sin terminar" actions={null} />
      }
      contentStyle={styles.content}
    >
      <View style={styles.texts}>
        <Text variant="heading" role="heading">
          {whoseCartTitle(colleague)}
        </Text>
        {guest ? <Text tone="muted">{guest}</Text> : null}
      </View>
      {money ? (
        <Callout variant="warning" title={moneyOnCartText(money)} description={WHERE_MONEY_STAYS} />
      ) : null}
      <View ref={question} style={styles.buttons}>
        <Button
          title={CART_ANSWERS.empty}
          variant="secondary"
          style={styles.button}
          onPress={emptyColleaguesCart}
        />
        <Button title={CART_ANSWERS.goOn} style={styles.button} onPress={takeOver} />
      </View>
      <DetailCard>
        {items.map((line) => (
          <DetailRow
            key={line.localId}
            label={`${line.quantity} × ${line.name}`}
            value={formatCLP(draftItemPrice(line))}
          />
        ))}
        {discountAmt.isZero() ? null : (
          <DetailRow label="Descuento" value={`− ${formatCLP(discountAmt)}`} />
        )}
        <DetailRow label="Total" value={formatCLP(total)} />
      </DetailCard>
      {/* Whoever scans doesn't look at the screen. */}
      <WedgeScanner openSheets={0} onScan={refuseInBetween} />
    </Screen>
  );
}

/**
 * Both buttons have flex: 1 and share the row equally, however long their titles are.
 */
const styles = StyleSheet.create({
  content: { width: '100%', maxWidth: 560, alignSelf: 'center', gap: space.lg },
  texts: { gap: space.xs },
  buttons: { flexDirection: 'row', gap: space.md },
  button: { flex: 1 },
});
