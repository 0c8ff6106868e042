/*
 * Shows where a product is sold and whether it is offered, as controls for editors and as text for
 * others. useProductAvailability holds the draft with its save and discard, and the same draft
 * feeds the notes underneath. While there are unsaved changes the page is registered as unsaved.
 */
import { StyleSheet, View } from 'react-native';
import { AllBranchesNote } from '@/domain/branches/AllBranchesNote';
import { isSoldByMenu } from '@/domain/catalog/menus/unsoldHours';
import type { Product } from '@/domain/catalog/products/types';
import { useUnsavedPage } from '@/shell/pages/useUnsavedPage';
import { Button, Callout, ChipGroup, RowSeparator, SwitchRow, Text } from '@/ui';
import { font, space } from '@/ui/tokens';
import { useProductAvailability } from '../useProductAvailability';
import { useUnsoldHours } from '../useUnsoldHours';
import { ProductDetailSurface } from './ProductDetailSurface';

/**
 * Used for the editor's chips and for the read-only label, so both say the same. A channel without
 * an entry here would leave that label blank.
 */
const CHANNELS: { value: Product['salesChannel']; label: string }[] = [
  { value: 'BOTH', label: 'Local y online' },
  { value: 'POS', label: 'Solo local' },
  { value: 'COMMERCE', label: 'Solo online' },
];

type ProductAvailabilityProps = { product: Product; canEdit: boolean };

export function ProductAvailability({ product, canEdit }: ProductAvailabilityProps) {
  // Called for readers too, since the notes below take their values from it.
  const availability = useProductAvailability(product);
  // Untouched, both are false. After a change the page counts as unsaved and the second argument
  // is true; while saving, isChanged can still hold but that argument turns false.
  const { isChanged, isPending } = availability;
  // Whoever has pressed the button that saves may go: a refusal is told wherever they are by then.
  useUnsavedPage(isChanged, isChanged && !isPending);
  const unsoldHours = useUnsoldHours(product.id);
  // The notes follow the draft, not the saved product: choosing "Solo local" hides the one about
  // the online store at once. The warning needs both some unsold hours and an availability that is
  // sold by menu.
  return (
    <ProductDetailSurface>
      <Text role="heading" style={styles.title}>
        Dónde se vende
      </Text>
      {canEdit ? <EditedAvailability {...availability} /> : <ReadAvailability {...product} />}
      {availability.salesChannel === 'POS' ? null : (
        <Text variant="caption" tone="muted">
          La publicación online también depende de la configuración de tu tienda.
        </Text>
      )}
      {unsoldHours && isSoldByMenu(availability) ? (
        <Callout variant="warning" title={unsoldHours} />
      ) : null}
    </ProductDetailSurface>
  );
}

/**
 * Takes the hook's whole result as props. The controls are disabled while a save is running, so
 * the draft can't move away from what is being sent. A failure doesn't remove the buttons: they
 * depend on isChanged alone, and saving can be tried again while the change is there.
 */
const EditedAvailability = ({
  salesChannel,
  isActive,
  isChanged,
  isPending,
  failure,
  save,
  change,
  discard,
}: ReturnType<typeof useProductAvailability>) => (
  <>
    <Text variant="caption" tone="muted">
      Elegí dónde ofrecer este producto y guardá el cambio.
    </Text>
    <ChipGroup
      value={salesChannel}
      options={CHANNELS}
      disabled={isPending}
      onChange={(channel) => change({ salesChannel: channel })}
    />
    <RowSeparator inset={0} />
    <SwitchRow
      label="Ofrecer este producto"
      hint="Desactivalo para retirarlo de la venta sin eliminarlo."
      value={isActive}
      disabled={isPending}
      onValueChange={(value) => change({ isActive: value })}
    />
    <AllBranchesNote text="Estos cambios valen para todas tus sucursales." />
    {failure ? <Callout role="alert" variant="danger" {...failure} /> : null}
    {isChanged ? (
      <View style={styles.unsaved}>
        <Text variant="caption" tone="muted" aria-live="polite">
          Cambios sin guardar
        </Text>
        <View style={styles.buttons}>
          <Button
            title="Descartar"
            variant="ghost"
            fullWidth={false}
            disabled={isPending}
            onPress={discard}
          />
          <Button
            title="Guardar disponibilidad"
            loading={isPending}
            style={styles.save}
            onPress={save}
          />
        </View>
      </View>
    ) : null}
  </>
);

/**
 * Reads the saved product rather than the draft, as nothing can be changed in this view.
 */
const ReadAvailability = ({ salesChannel, isActive }: Product) => (
  <View>
    <Text>{CHANNELS.find(({ value }) => value === salesChannel)?.label}</Text>
    <Text variant="caption" tone="muted">
      {`Producto ${isActive ? 'habilitado' : 'desactivado'} · Solo lectura`}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  title: { fontWeight: font.weight.bold },
  unsaved: { gap: space.sm },
  // Where both don't fit side by side, the one that saves comes first.
  buttons: {
    flexDirection: 'row',
    flexWrap: 'wrap-reverse',
    justifyContent: 'center',
    gap: space.sm,
  },
  save: { flexGrow: 1 },
});
