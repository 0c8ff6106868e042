/*
 * Shows the buttons for receiving, adjusting and editing an item, as far as permissions allow, and
 * opens the sheet that belongs to each. Which sheet is open is held in a single state that the
 * buttons set and the sheets clear through close.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { Button } from '@/ui';
import { space } from '@/ui/tokens';
import { AdjustStockSheet } from '../adjust/AdjustStockSheet';
import { ReceiveStockSheet } from '../adjust/ReceiveStockSheet';
import { ItemFormSheet } from '../item-form/ItemFormSheet';

/** What the user may do with an item. */
export function ItemActions({ item }: { item: InventoryItem }) {
  const mayAdjust = useCan(PERMISSIONS.INVENTORY_ADJUST);
  const mayEdit = useCan(PERMISSIONS.INVENTORY_ITEM_MANAGE);
  // One value instead of three flags, so two sheets can't be open at once.
  const [sheet, setSheet] = useState<'receive' | 'adjust' | 'edit' | null>(null);
  const close = () => setSheet(null);
  // Must stay below the hooks, which have to run on each render. Returning null also avoids an
  // empty row that would take up a gap on the page.
  if (!mayAdjust && !mayEdit) return null;
  // A sheet is mounted only while open, so it starts afresh each time: the edit form is back at
  // its first section with the item's current values.
  return (
    <View style={styles.actions}>
      {mayAdjust ? <Button title="Recibí mercadería" onPress={() => setSheet('receive')} /> : null}
      <View style={styles.pair}>
        {mayAdjust ? (
          <Button
            title="Ajustar stock"
            variant="secondary"
            style={styles.half}
            onPress={() => setSheet('adjust')}
          />
        ) : null}
        {mayEdit ? (
          <Button
            title="Editar"
            variant="ghost"
            style={styles.half}
            onPress={() => setSheet('edit')}
          />
        ) : null}
      </View>
      {sheet === 'receive' ? <ReceiveStockSheet item={item} onClose={close} /> : null}
      {sheet === 'adjust' ? <AdjustStockSheet item={item} onClose={close} /> : null}
      {sheet === 'edit' ? <ItemFormSheet item={item} onClose={close} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  actions: { gap: space.sm },
  pair: { flexDirection: 'row', gap: space.md },
  half: { flex: 1 },
});
