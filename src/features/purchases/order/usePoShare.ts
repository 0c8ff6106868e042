import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { env } from '@/core/config/env';
import { addToast } from '@/core/notices/addToast';
import type { PurchaseOrder } from '@/domain/stock/purchases/types';
import { supplierQuery, useSupplier } from '@/domain/stock/suppliers/supplierQueries';
import { openExternalLink, shareText } from '@/ui';
import { resolvePoShareTarget } from './poShare';

/** Brings the order's link to its supplier: by WhatsApp, or however people choose. */
export function usePoShare(order: PurchaseOrder) {
  const client = useQueryClient();
  const [unsentText, setUnsentText] = useState<string | null>(null);
  // Read with the order's screen, so that the phone is at hand when somebody sends it.
  useSupplier(order.supplierId);

  async function share(token = order.publicToken) {
    if (!token) {
      addToast({ title: 'La orden todavía no tiene link para compartir', color: 'danger' });
      return;
    }
    // It may have arrived while the order was being sent.
    const supplier = client.getQueryData(supplierQuery(order.supplierId).queryKey);
    const { text, waUrl } = resolvePoShareTarget(env.storefrontOrigin, token, order.poNumber, {
      name: supplier?.name ?? order.supplierName,
      phone: supplier?.phone,
    });
    setUnsentText(null);
    if (waUrl && (await openExternalLink(waUrl))) return;
    // The order counts as sent by now.
    await shareText(text, 'Falta mandarlo: pegalo en un mensaje para el proveedor.').catch(() =>
      setUnsentText(text),
    );
  }

  return {
    share,
    /** The message that no app took. */
    unsentText,
  };
}
