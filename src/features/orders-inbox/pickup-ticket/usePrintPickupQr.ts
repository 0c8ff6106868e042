import { useRef, useState } from 'react';
import { hapticSuccess } from '@/core/haptics/haptics';
import { addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { canPrintOnlinePickupQr } from '@/domain/orders/online/onlineOrderActions';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { useReceiptMeta } from '@/printing/orders/useReceiptMeta';
import { usePrintThermal } from '@/printing/paired-printers/usePrintThermal';
import { buildPickupQrSlip } from './buildPickupQrSlip';

const FOOTER = 'Acércate al mostrador con este código para retirar tu pedido';

/** Prints the ticket on this device only: the customer waits in front of it. Reports its failures itself. */
export function usePrintPickupQr() {
  const canValidate = useCan('ONLINE_ORDER_VALIDATE');
  const { available, printReceiptFromOrder } = usePrintThermal();
  const receiptMeta = useReceiptMeta();
  const [isPrinting, setPrinting] = useState(false);
  const isAtWork = useRef(false);

  return {
    isPrinting,
    async print(order: OnlineOrder) {
      if (isAtWork.current) return;
      if (!canValidate || !canPrintOnlinePickupQr(order)) {
        warn('Este pedido no tiene un QR de retiro disponible');
        return;
      }
      if (!available) {
        warn('El QR de retiro necesita una impresora térmica');
        return;
      }
      isAtWork.current = true;
      setPrinting(true);
      const meta = { ...receiptMeta({ footer: FOOTER }), hidePrices: true };
      if (await printReceiptFromOrder(buildPickupQrSlip(order), meta)) hapticSuccess();
      else addToast({ title: 'No se pudo imprimir el QR de retiro', color: 'danger' });
      isAtWork.current = false;
      setPrinting(false);
    },
  };
}

const warn = (title: string) => addToast({ title, color: 'warning' });
