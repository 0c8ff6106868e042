/*
 * Lets the photo of a product be replaced or removed, writing nothing until the button is pressed.
 * The picker changes a draft, which is compared with the stored photo to tell whether there is
 * anything to save, and a successful send closes the sheet.
 */
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { CatalogFormFooter } from '@/domain/catalog/forms/CatalogFormFooter';
import { ImagePickerField } from '@/domain/catalog/pictures/ImagePickerField';
import type { Product } from '@/domain/catalog/products/types';
import { useProductPhotoDraft } from '@/domain/catalog/products/useProductPhotoDraft';
import { FormSheet } from '@/ui';

export function ProductPhotoSheet({ product, onClose }: { product: Product; onClose: () => void }) {
  const { draft, setDraft, save, isPending } = useProductPhotoDraft();
  const { failure, send } = useSheetWrites(onClose);
  // An undefined draft means untouched, while null is a value of its own. With ?? in its place, a
  // null draft would show the stored photo again.
  const photo = draft === undefined ? product.imageUrl : draft;
  // Compares values, so a draft equal to the stored photo leaves the button disabled.
  const isChanged = photo !== product.imageUrl;
  // Does nothing while a save is running, so the sheet stays open until its outcome is known.
  const close = () => !isPending && onClose();

  return (
    <FormSheet
      fullScreen
      title="Foto del producto"
      description={product.name}
      hasWork={isChanged}
      onClose={close}
      footer={
        <CatalogFormFooter
          label="Guardar foto"
          pending={isPending}
          disabled={!isChanged}
          failure={failure}
          onSubmit={() => void send(() => save(product))}
          onClose={close}
        />
      }
    >
      <ImagePickerField square deferred folder="products" value={photo} onChange={setDraft} />
    </FormSheet>
  );
}
