/*
 * Shows a bottom-up form for one product, either to add it to the cart or to change a line already
 * there. One hook holds the whole state, and the components here only read from it and pass its
 * setters down. The body has two faces: the choices, or the price approval panel while a PIN is
 * being asked for. The add button and the keyboard's submit both go through `press`, while a
 * granted approval goes straight to `add`; each is handed `onClose`. A combo whose seed failed
 * closes the dialog with a toast.
 */
import Layers from 'lucide-react-native/icons/layers';
import { useEffect, useEffectEvent } from 'react';
import { addToast } from '@/core/notices/addToast';
import type { Product } from '@/domain/catalog/products/types';
import { Callout, SkeletonList } from '@/ui';
import type { LineEditSeed } from '../types';
import { ComboSection } from './components/ComboSection';
import { IncludedInfo } from './components/IncludedInfo';
import { ModifierGroupsSection } from './components/ModifierGroupsSection';
import { ProductActionBar } from './components/ProductActionBar';
import { TypedAmountField } from './components/TypedAmountField';
import { VariantGrid } from './components/VariantGrid';
import { PriceApprovalPanel } from './PriceApprovalPanel';
import { ProductConfigurationSheet } from './ProductConfigurationSheet';
import { ProductSection } from './ProductSection';
import { type PutInCart, useModifierDialogState } from './useModifierDialogState';
import { WishFields } from './WishFields';

type ConfigurationDialogProps = {
  product: Product;
  onClose: () => void;
  /** The line of the cart that is being changed. */
  editing?: LineEditSeed;
  /** Of whoever knows since when the product was chosen. */
  putInCart?: PutInCart;
};

export function ConfigurationDialog({
  product,
  onClose,
  editing,
  putInCart,
}: ConfigurationDialogProps) {
  // Kept here and not in `Choices`, which unmounts while the PIN is asked for: what the hook holds
  // is still there when the choices come back.
  const dialog = useModifierDialogState(product, editing, putInCart);
  const { approval } = dialog.typed;
  const isEditing = editing !== undefined;
  // Any phase other than `idle` counts, so a phase added later also hides the footer and replaces
  // the choices.
  const isAskingForPin = approval.pinPhase !== 'idle';
  // A product without a combo has no seed to fail, so it counts as unchanged.
  useCloseWhenChanged(dialog.combo?.seedFailed ?? false, onClose);
  return (
    <ProductConfigurationSheet
      title={isEditing ? `Editar · ${product.name}` : product.name}
      onClose={onClose}
      footer={
        dialog.catalog.isLoading || isAskingForPin ? null : (
          <ProductActionBar
            quantity={dialog.quantity}
            onChangeQuantity={dialog.setQuantity}
            total={dialog.lineTotal}
            canAdd={dialog.canAdd}
            blockReason={dialog.blockReason}
            editing={isEditing}
            needsApproval={approval.needsApproval}
            onAdd={() => dialog.press(onClose)}
          />
        )
      }
    >
      {isAskingForPin ? (
        <PriceApprovalPanel
          productName={product.name}
          approval={approval}
          onApproved={() => dialog.add(onClose)}
        />
      ) : (
        <Choices dialog={dialog} isEditing={isEditing} onDone={() => dialog.press(onClose)} />
      )}
    </ProductConfigurationSheet>
  );
}

type DialogState = ReturnType<typeof useModifierDialogState>;

/**
 * `onDone` does the same as the action bar's button. The amount field calls it on submit only with
 * zero modifier groups.
 */
type ChoicesProps = { dialog: DialogState; isEditing: boolean; onDone: () => void };

/**
 * The amount field waits for a chosen variant if the product has variants; clearing the variant
 * hides it again.
 */
function Choices({ dialog, isEditing, onDone }: ChoicesProps) {
  const { catalog, modifiers, combo } = dialog;
  // Comes before the warning, so nothing is reported as lacking during the load. The same flag
  // hides the footer.
  if (catalog.isLoading) return <SkeletonList rows={4} />;
  return (
    <>
      {catalog.lacksSome ? (
        <Callout
          variant="warning"
          title="No se cargaron todas las opciones"
          description={
            isEditing ? 'Hasta que carguen, la línea queda como está.' : lackNote(dialog)
          }
          action={{ label: 'Reintentar', onPress: () => void catalog.retry() }}
        />
      ) : null}
      {dialog.variants.length > 0 ? (
        <ProductSection title="Variante" icon={Layers}>
          <VariantGrid
            variants={dialog.variants}
            selectedId={dialog.variantId}
            onSelect={dialog.setVariantId}
            onClear={() => dialog.setVariantId(null)}
          />
        </ProductSection>
      ) : null}
      {dialog.variant || !catalog.hasVariants ? (
        <TypedAmountField
          typed={dialog.typed}
          onChangeText={dialog.setTyped}
          // With options below, it only closes the keyboard that covers them.
          onSubmitEditing={() => modifiers.groups.length === 0 && onDone()}
        />
      ) : null}
      {combo || catalog.isComboLoading ? <ComboSection chooser={combo} /> : null}
      {modifiers.groups.length > 0 ? <ModifierGroupsSection chooser={modifiers} /> : null}
      {modifiers.infoGroups.length > 0 ? <IncludedInfo groups={modifiers.infoGroups} /> : null}
      <WishFields wishes={dialog.wishes} onChange={dialog.setWishes} />
    </>
  );
}

/**
 * Used only when adding. The first match wins, so the order matters: with both variants and
 * options lacking, the note is about the price.
 */
function lackNote({ catalog, combo }: DialogState) {
  if (catalog.lacksVariants) return 'Sin sus variantes no se sabe a qué precio se vende.';
  if (catalog.isCombo && !combo) return 'Sin ellas no se puede armar el combo.';
  if (catalog.lacksOptions) {
    return 'Alguna puede ser obligatoria, y sin ella el pedido no se podría registrar.';
  }
  // Reached when what is lacking doesn't prevent the sale, hence the advice to use the comment.
  return 'Podés agregarlo sin ellas y escribir lo que falte en el comentario.';
}

/** The order can't be told any more from what the combo offers now. */
function useCloseWhenChanged(hasChanged: boolean, onClose: () => void) {
  // As an effect event it calls the latest `onClose` without being a dependency; otherwise a new
  // function on each render could repeat the toast.
  const close = useEffectEvent(() => {
    addToast({
      title: 'Este combo cambió',
      description: 'Quitá la línea y armala de nuevo para no cambiar lo que ya está cobrado.',
      color: 'warning',
    });
    onClose();
  });
  useEffect(() => {
    // Also runs on mount, where false does nothing.
    if (hasChanged) close();
  }, [hasChanged]);
}
