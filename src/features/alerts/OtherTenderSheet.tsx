import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { paymentMethodKeys } from '@/core/cache/queryKeys';
import { readInTime } from '@/core/cache/readInTime';
import { formatCLP, toDecimal } from '@/core/money/money';
import { PaymentMethodSelector } from '@/domain/sales/payments/blocks/PaymentMethodSelector';
import { isTakenFor } from '@/domain/sales/payments/paymentBody';
import type { PosPaymentMethod } from '@/domain/sales/payments/types';
import { useTenderChoice } from '@/domain/sales/payments/useTenderChoice';
import { Button, FormSkeleton, PosBottomSheet, Text } from '@/ui';
import type { SaleGroup } from './saleGroups';
import { plural } from './saleTexts';

type OtherTenderSheetProps = {
  group: SaleGroup;
  onClose: () => void;
  /** Gets what the branch takes, too: those payments stay as they are. */
  onChoose: (method: PosPaymentMethod, offeredIds: string[]) => void;
  /** As they are: the branch takes their tender again. */
  onSend: () => void;
};

/** A tender that was switched off after people had paid with it is booked as another one. */
export function OtherTenderSheet({ group, onClose, onChoose, onSend }: OtherTenderSheetProps) {
  const isUpToDate = useMethodsReadNow();
  const { methods } = useTenderChoice('cart');
  const offeredIds = methods.map(({ id }) => id);
  const paid = paidWithOthers(group, offeredIds);
  const many = group.length > 1 ? ` en ${plural(group.length, 'venta')}` : '';
  if (!isUpToDate) {
    return (
      <PosBottomSheet visible onClose={onClose} title="¿Con qué medio se anota?">
        <FormSkeleton rows={3} />
      </PosBottomSheet>
    );
  }
  if (paid.length === 0) {
    return (
      <PosBottomSheet visible onClose={onClose} title="Ese medio se usa de nuevo">
        <Text tone="muted">No hace falta elegir otro: se anota como se cobró.</Text>
        <Button title="Enviar ahora" onPress={onSend} />
      </PosBottomSheet>
    );
  }
  return (
    <PosBottomSheet visible onClose={onClose} title="¿Con qué medio se anota?">
      <Text tone="muted">
        {`Ya pagaron ${paid.join(' y ')}${many}. Elegí el medio que más se le parezca: no se cobra de nuevo.`}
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

/** Those at hand may be of before the tender was switched off, as after an outage. */
function useMethodsReadNow(): boolean {
  const client = useQueryClient();
  const [isRead, setRead] = useState(false);
  useEffect(() => {
    const reading = client.invalidateQueries({ queryKey: paymentMethodKeys.all });
    void readInTime(reading)
      .catch(() => undefined)
      .then(() => setRead(true));
  }, [client]);
  return isRead;
}

/** What was paid with each tender that the branch takes no more: "$7.900 en Débito". */
function paidWithOthers(group: SaleGroup, offeredIds: readonly string[]): string[] {
  const sums = new Map<string, ReturnType<typeof toDecimal>>();
  for (const { methodId, name = '', amount } of group.flatMap(({ payments }) => payments)) {
    if (!offeredIds.includes(methodId))
      sums.set(name, (sums.get(name) ?? toDecimal(0)).plus(amount));
  }
  return [...sums].map(([name, sum]) => [formatCLP(sum), name].filter(Boolean).join(' en '));
}
