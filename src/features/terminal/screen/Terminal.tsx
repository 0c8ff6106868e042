/*
 * Lays out the terminal: a compact header, the products scrolling beneath it, banners for the
 * round or table, and the sheets. useTerminalPageState holds the state and deeds that these parts
 * share, and the attached order and table come from the cart store. From those two it is worked
 * out which banner shows, what the header says and how far down the products start. The links to
 * the shell's cart button and search are mounted only while this screen has the focus.
 */
import { useIsFocused } from 'expo-router';
import { useEffect } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useNavCommand } from '@/core/navigation/navCommands';
import { appColorFor } from '@/core/navigation/navigationData';
import { orderLabel } from '@/domain/orders/orderLabels';
import { accountName } from '@/domain/sales/cart/accountName';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { COMPACT_HEADER_HEIGHT, SubAppHeader } from '@/shell/header/SubAppHeader';
import { shellStore } from '@/shell/shellStore';
import { Screen } from '@/ui';
import { TerminalBanners } from '../header/TerminalBanners';
import { TerminalHeaderActions } from '../header/TerminalHeaderActions';
import { useTerminalPageState } from '../useTerminalPageState';
import { TerminalCatalog } from './TerminalCatalog';
import { TerminalSheets } from './TerminalSheets';
import { useSoldOutMark } from './useSoldOutMark';

/**
 * Added to the top inset of the products whenever a banner shows, so that their first row doesn't
 * start beneath it.
 */
const BANNER_HEIGHT = 64;

type TerminalProps = {
  recoverOrderId: string | undefined;
  /** Somebody has asked for it while the till was still loading. */
  opensCart: boolean;
};

/** The sales terminal of an open till. */
export function Terminal({ recoverOrderId, opensCart }: TerminalProps) {
  const terminal = useTerminalPageState({ recoverOrderId, opensCart });
  const { catalog, addFlow, openTool, setOrderSheet } = terminal;
  const markSoldOut = useSoldOutMark();
  const isInFront = useIsFocused();
  const attachedOrder = useActiveOrderStore((cart) => cart.attachedOrder);
  const tableLabel = useActiveOrderStore((cart) => cart.place.tableLabel);

  const color = appColorFor('/pos');
  // At a table, the name on the order is shown apart as the guest and taken out of the account, so
  // it doesn't appear twice. Without a table it stays in the account.
  const guest = tableLabel ? attachedOrder?.orderName : null;
  const account =
    attachedOrder &&
    // One line of a phone has no room for both.
    accountName({
      attachedOrder: guest ? { ...attachedOrder, orderName: null } : attachedOrder,
      tableLabel,
    });
  // An attached order comes first: its own banner covers the table too.
  const showTableBanner = !attachedOrder && Boolean(tableLabel);
  const headerBottom = useSafeAreaInsets().top + COMPACT_HEADER_HEIGHT;
  // The header names the round, or else the open category. With neither of them it says
  // "Terminal".
  const place = attachedOrder
    ? `Ronda ${orderLabel(attachedOrder)}`
    : catalog.browsing.activeCat?.name;
  return (
    <Screen
      scroll={false}
      padded={false}
      // The products scroll under the header.
      contentStyle={{ paddingTop: 0 }}
      header={
        <SubAppHeader
          compact
          title="Rurezo"
          description={`${place ?? 'Terminal'} · armá la orden`}
          actions={
            <TerminalHeaderActions
              color={color}
              onOpenSearch={shellStore.getState().openSearch}
              onOpenScan={() => openTool('scan')}
            />
          }
        />
      }
    >
      <TerminalCatalog
        catalog={catalog}
        color={color}
        topInset={headerBottom + (attachedOrder || showTableBanner ? BANNER_HEIGHT : 0)}
        onSelect={addFlow.select}
        onLongPress={markSoldOut}
      />
      <TerminalBanners
        hasRound={Boolean(attachedOrder)}
        account={account}
        guest={guest}
        onCancelRound={terminal.cancelRound}
        showTableBanner={showTableBanner}
        tableLabel={tableLabel ?? ''}
        color={color}
        baseTopInset={headerBottom}
        onQuitTable={() => useActiveOrderStore.getState().setTable(null)}
      />
      <TerminalSheets terminal={terminal} color={color} />
      {isInFront ? <WhileInFront onOpenCart={() => setOrderSheet('cart')} /> : null}
    </Screen>
  );
}

/** The shell's cart button and search belong to the terminal only as long as it is the open screen. */
function WhileInFront({ onOpenCart }: { onOpenCart: () => void }) {
  useNavCommand('pos.cart', onOpenCart);
  // closeSearch isn't called here but returned as the cleanup, so the search closes when the
  // terminal loses the focus or goes away.
  useEffect(() => shellStore.getState().closeSearch, []);
  return null;
}
