import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { useMaySaveRound } from '@/domain/sales/checkout/rounds/useMaySaveRound';
import { useIsOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { useNavigateToSection } from '@/shell/section-navigation/useNavigateToSection';
import { colors, withAlpha } from '@/ui/tokens';
import { useJoinedAccount } from '../cart/useJoinedAccount';
import { BannerAction } from './BannerAction';
import { TerminalBanner } from './TerminalBanner';

type TerminalBannersProps = {
  /** The cart goes to an open order. */
  hasRound: boolean;
  /** The one that the round goes to. */
  account: string | null;
  /** Whose it is, where that doesn't say so. */
  guest?: string | null;
  onCancelRound: () => void;
  showTableBanner: boolean;
  tableLabel: string;
  color: string;
  /** The lower edge of the header. */
  baseTopInset: number;
  onQuitTable: () => void;
};

/** What the cart is bound to, over the products. */
export function TerminalBanners({
  hasRound,
  account,
  guest,
  onCancelRound,
  showTableBanner,
  tableLabel,
  color,
  baseTopInset,
  onQuitTable,
}: TerminalBannersProps) {
  const navigateToSection = useNavigateToSection();
  const joinedAccount = useJoinedAccount();
  return (
    <>
      {hasRound ? (
        <RoundBanner account={account} guest={guest} top={baseTopInset} onCancel={onCancelRound} />
      ) : null}
      {showTableBanner ? (
        <TerminalBanner
          top={baseTopInset}
          borderColor={withAlpha(color, 0.5)}
          titleColor={color}
          title={[`Mesa ${tableLabel}`, joinedAccount?.orderName, 'comer aquí']
            .filter(Boolean)
            .join(' · ')}
          hint="Todo lo que agregues va a esta mesa."
        >
          <BannerAction
            title="Salón"
            label="Ir al salón"
            color={color}
            onPress={() => navigateToSection('/pos-tables')}
          />
          <BannerAction title="Quitar" label="Quitar la mesa" onPress={onQuitTable} />
        </TerminalBanner>
      ) : null}
    </>
  );
}

type RoundBannerProps = Pick<TerminalBannersProps, 'account' | 'guest'> & {
  top: number;
  onCancel: () => void;
};

/** A round that could not be sent is still there when the next guest comes, whose dishes would join it. */
function RoundBanner({ account, guest, top, onCancel }: RoundBannerProps) {
  const isOnline = useIsOnline();
  const maySave = useMaySaveRound();
  const hasLines = useActiveOrderStore(({ items }) => items.length > 0);
  const isWaiting = hasLines && !isOnline && !maySave;
  const color = isWaiting ? colors.warning : colors.accent;
  // One line of a phone has no room for more than a name.
  const usualHint = guest ? `Es de ${guest}.` : 'Elegí productos y confirmá la ronda.';
  return (
    <TerminalBanner
      top={top}
      borderColor={color}
      titleColor={color}
      title={isWaiting ? `Ronda sin enviar a ${account}` : `Agregando ronda a ${account}`}
      hint={isWaiting ? 'Cancelala para atender a otro.' : usualHint}
    >
      <BannerAction title="Cancelar" label="Cancelar la ronda" onPress={onCancel} />
    </TerminalBanner>
  );
}
