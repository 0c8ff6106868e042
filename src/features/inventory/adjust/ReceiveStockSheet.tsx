/*
 * Shows the receiving form for one given item in a sheet, under the item's name. Closing the sheet
 * and finishing a receipt both end in onClose.
 */
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { FormSheet, Text } from '@/ui';
import { ReceiveForm } from './ReceiveForm';

type ReceiveStockSheetProps = { item: InventoryItem; onClose: () => void };

export const ReceiveStockSheet = ({ item, onClose }: ReceiveStockSheetProps) => (
  <FormSheet title="Recibí mercadería" onClose={onClose}>
    <Text variant="subtitle">{item.name}</Text>
    <ReceiveForm item={item} onDone={onClose} />
  </FormSheet>
);
