/*
 * Lays out the editor of one combo: its price, its choice groups and its components, with a sheet
 * for editing each kind of entry. The data, the permission and the saving of the order come from
 * useComboPage; the page itself keeps only which sheet is open. Buttons and lists set that state,
 * the matching sheet is rendered from it, and closing sets it back to null.
 */
import ArrowUpDown from 'lucide-react-native/icons/arrow-up-down';
import { useState } from 'react';
import { ReorderSheet } from '@/domain/catalog/forms/ReorderSheet';
import type { BundleItem, BundleItemGroup } from '@/domain/catalog/products/types';
import { useHideDock } from '@/shell/dock/useHideDock';
import { PlainPage } from '@/shell/pages/PlainPage';
import { Callout, HeaderAction, RowSeparator } from '@/ui';
import { BundleItemSheet } from './BundleItemSheet';
import { ComboGroupSheet } from './ComboGroupSheet';
import { componentName } from './componentName';
import { ComboComponents } from './components/ComboComponents';
import { ComboGroups } from './components/ComboGroups';
import { ComboPriceSection } from './components/ComboPriceSection';
import { useComboPage } from './useComboPage';

/**
 * Says which sheet is open and for what. An item or group sheet without its entry is for a new
 * one.
 */
type OpenSheet =
  | { kind: 'item'; item?: BundleItem }
  | { kind: 'group'; group?: BundleItemGroup }
  | { kind: 'reorder' };

/** What a combo holds, what its customer may choose, and its price. */
export function BundleEditorPage({ id }: { id: string }) {
  const combo = useComboPage(id);
  // A single state for all sheets, so that no two can be open at once.
  const [sheet, setSheet] = useState<OpenSheet | null>(null);
  const close = () => setSheet(null);
  // Shared by the page's create action and the component list, so both open the same empty sheet.
  const addItem = () => setSheet({ kind: 'item' });
  useHideDock();
  // Without the permission, the page shows a warning in place of the sections and offers neither
  // creating nor sorting. Sorting also needs at least two components. The sheets for items and
  // groups are keyed by the entry's id, or 'new', so React mounts a fresh one for another entry
  // instead of carrying over what was typed.
  return (
    <PlainPage
      title="Combo"
      description={combo.productName}
      actions={
        combo.isEditor && combo.items.length > 1 ? (
          <HeaderAction
            icon={ArrowUpDown}
            label="Ordenar componentes"
            onPress={() => setSheet({ kind: 'reorder' })}
          />
        ) : null
      }
      create={combo.isEditor && { label: 'Agregar componente', onPress: addItem }}
    >
      {combo.isEditor ? (
        <>
          <ComboPriceSection productId={id} />
          <RowSeparator inset={0} />
          <ComboGroups
            groups={combo.groups}
            onOpen={(group) => setSheet({ kind: 'group', group })}
          />
          <RowSeparator inset={0} />
          <ComboComponents
            combo={combo}
            onAdd={addItem}
            onOpen={(item) => setSheet({ kind: 'item', item })}
          />
        </>
      ) : (
        <Callout
          variant="warning"
          title="Sin permiso"
          description="Tu rol no puede administrar combos."
        />
      )}
      {sheet?.kind === 'item' ? (
        <BundleItemSheet
          key={sheet.item?.id ?? 'new'}
          productId={id}
          item={sheet.item}
          candidates={combo.candidates}
          groups={combo.groups}
          onClose={close}
        />
      ) : null}
      {sheet?.kind === 'group' ? (
        <ComboGroupSheet
          key={sheet.group?.id ?? 'new'}
          productId={id}
          group={sheet.group}
          onClose={close}
        />
      ) : null}
      {sheet?.kind === 'reorder' ? (
        <ReorderSheet
          title="Ordenar componentes"
          hint="Este es el orden en que se listan al armar el combo en el terminal."
          items={combo.items}
          labelOf={componentName}
          onSave={combo.saveOrder}
          onClose={close}
        />
      ) : null}
    </PlainPage>
  );
}
