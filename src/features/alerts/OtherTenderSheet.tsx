import { formatCLP } from '@/core/money/money';
import type { OfflineSale } from '@/domain/sales/offline-queue/offlineSales';
import { PaymentMethodSelector } from '@/domain/sales/payments/blocks/PaymentMethodSelector';
import { isTakenFor } from '@/domain/sales/payments/paymentBody';
import type { PosPaymentMethod } from '@/domain/sales/payments/types';
import { useTenderChoice } from '@/domain/sales/payments/useTenderChoice';
import { PosBottomSheet, Text } from '@/ui';

type OtherTenderSheetProps = {
  sale: OfflineSale;
  onClose: () => void;
  /** Gets what the branch takes, too: those payments stay as they are. */
  onChoose: (method: PosPaymentMethod, offeredIds: string[]) => void;
};

/** A tender that was switched off after people had paid with it is booked as another one. */
export function OtherTenderSheet({ sale, onClose, onChoose }: OtherTenderSheetProps) {
  const { methods } = useTenderChoice('cart');
  const offeredIds = methods.map(({ id }) => id);
  const gone = sale.payments.filter(({ methodId }) => !offeredIds.includes(methodId));
  const paid = gone.map(({ name, amount }) =>
    [formatCLP(amount), name].filter(Boolean).join(' en '),
  );
  return (
    <PosBottomSheet visible onClose={onClose} title="¿Con qué medio se anota?">
      <Text tone="muted">
        {`Ya pagaron ${paid.join(' y ')}. Elegí el medio que más se le parezca: no se cobra de nuevo.`}
      </Text>
      <PaymentMethodSelector
        methods={methods.filter(({ type }) => isTakenFor('rebooked', type))}
        selectedId={null}
        surchargeLabels={{}}
        onSelect={(id) => {
          const method = methods.find((one) => one.id === id);
          if (method) onChoose(method, offeredIds);
        }}
      />
    </PosBottomSheet>
  );
}
