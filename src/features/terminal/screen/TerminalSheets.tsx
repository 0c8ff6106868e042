/*
 * Mounts the overlays of the selling screen and wires each to the state passed in as terminal. One
 * field, tool, drives the scan, search, summary, unsent sales, refund, void, printer and restock
 * sheets, so opening one of them replaces the one before. The order sheets, the category picker,
 * the scanned order, the prepayment and the gift card have state of their own and can be open
 * beside a tool. Closing a sheet goes back through the matching setter. A sale that was voided or
 * fully refunded here is also forgotten as the last sale.
 */
import { CategoryPickerSheet } from '@/domain/catalog/categories/picker/CategoryPickerSheet';
import { forgetLastSale } from '@/domain/sales/checkout/on-screen/finishSale';
import { OfflineSalesSheet } from '@/features/alerts/OfflineSalesSheet';
import { ChargeSheet } from '@/features/checkout/charge/ChargeSheet';
import { OpenTabSheet } from '@/features/checkout/save/OpenTabSheet';
import { RefundSheet } from '@/features/order-detail/RefundSheet';
import { VoidOrderSheet } from '@/features/order-detail/VoidOrderSheet';
import { CollectPrepaySheet } from '@/features/orders-inbox/acceptance/CollectPrepaySheet';
import { ScannedOrderChargeSheet } from '@/features/orders-inbox/pickup-review/ScannedOrderChargeSheet';
import { ThermalPrintersSheet } from '@/features/printers/bluetooth/ThermalPrintersSheet';
import { ProductAddDialogs } from '../add/ProductAddDialogs';
import { TerminalOrderSheets } from '../cart/TerminalOrderSheets';
import { RestockSheet } from '../restock/RestockSheet';
import { GiftCardBalanceSheet } from '../scan/GiftCardBalanceSheet';
import { TerminalScanSheets } from '../scan/TerminalScanSheets';
import type { TerminalTool } from '../types';
import type { TerminalPageState } from '../useTerminalPageState';

type TerminalSheetsProps = { terminal: TerminalPageState; color: string };

/** Everything that opens over the products. */
export function TerminalSheets({ terminal, color }: TerminalSheetsProps) {
  // A tool is null, a plain name, or an object that carries the id of one order. Because typeof
  // null is also 'object', the checks below test for a value before they look for refundOrderId or
  // voidOrderId. A refund of only part of an order leaves it as the last sale; a void forgets it
  // at once.
  const { catalog, checkout, tool, openTool, orders, giftCardCode } = terminal;
  // The picker reads its categories from products and the active one from browsing, but selects
  // through the catalog's own selectCategory, which empties the search as well.
  const { browsing, products } = catalog;
  // The last sale may be null or may carry no order. Only one with an order has an offlineId to
  // point out in the list of unsent sales; otherwise that list gets null.
  const { lastSale } = checkout;
  // Turns a tool into the setter that a sheet expects: toggle('scan')(true) opens 'scan', and
  // toggle('scan')(false) sets the tool to null, whichever one is open by then.
  const toggle = (one: TerminalTool) => (isOpen: boolean) => openTool(isOpen ? one : null);
  return (
    <>
      <TerminalOrderSheets
        orderSheet={terminal.orderSheet}
        setOrderSheet={terminal.setOrderSheet}
        products={products.list}
        checkout={checkout}
        onConfirmRound={() => void terminal.confirmRound()}
        onCancelRound={terminal.cancelRound}
        warmPrinters={terminal.printing.warmPrinters}
        chargeSheet={(frame) => <ChargeSheet checkout={checkout} {...frame} />}
        saveSheet={(frame) => (
          <OpenTabSheet checkout={checkout} print={terminal.printing.printSaved} {...frame} />
        )}
      />
      <ProductAddDialogs flow={terminal.addFlow} />
      <TerminalScanSheets
        scan={terminal.scan}
        cartOpen={terminal.orderSheet === 'cart'}
        scanOpen={tool === 'scan'}
        setScanOpen={toggle('scan')}
        findOpen={tool === 'find-order'}
        setFindOpen={toggle('find-order')}
        summaryOpen={tool === 'shift-summary'}
        setSummaryOpen={toggle('shift-summary')}
        onFoundOrder={orders.handleFoundOrder}
      />
      <ScannedOrderChargeSheet
        scannedOrder={orders.scannedOrder}
        onDismiss={() => orders.setScannedOrder(null)}
        onPaid={orders.finishScannedOrder}
      />
      <CollectPrepaySheet order={orders.prepayOrder} onClose={() => orders.setPrepayOrder(null)} />
      {giftCardCode ? (
        <GiftCardBalanceSheet code={giftCardCode} onClose={terminal.closeGiftCard} />
      ) : null}
      {tool === 'unsent-sales' ? (
        <OfflineSalesSheet
          lastSaleKey={lastSale && 'order' in lastSale ? lastSale.order.offlineId : null}
          onClose={() => openTool(null)}
        />
      ) : null}
      {typeof tool === 'object' && tool && 'refundOrderId' in tool ? (
        <RefundSheet
          orderId={tool.refundOrderId}
          note="Ya está pagada: se anula devolviendo el pago."
          onRefunded={(isAll) => isAll && forgetLastSale(tool.refundOrderId)}
          onClose={() => openTool(null)}
        />
      ) : null}
      {typeof tool === 'object' && tool && 'voidOrderId' in tool ? (
        <VoidOrderSheet
          orderId={tool.voidOrderId}
          onVoided={() => forgetLastSale(tool.voidOrderId)}
          onClose={() => openTool(null)}
        />
      ) : null}
      {tool === 'printers' ? <ThermalPrintersSheet onClose={() => openTool(null)} /> : null}
      {tool === 'restock' ? <RestockSheet onClose={() => openTool(null)} /> : null}
      <CategoryPickerSheet
        visible={browsing.categoryPickerOpen}
        onClose={() => browsing.setCategoryPickerOpen(false)}
        categories={products.categories}
        activeId={browsing.categoryId}
        color={color}
        onSelect={catalog.selectCategory}
      />
    </>
  );
}
