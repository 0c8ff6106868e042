import { useRef, useState } from 'react';
import { imageForm, type UploadFile } from '../pictures/uploadFile';
import { useAttachProductImage, useRemoveProductImage } from './productQueries';
import type { Product } from './types';

/** A product's photo that was chosen, and is sent once the product itself is saved. */
export function useProductPhotoDraft() {
  /** Null removes the photo; without a value it stays as it is. */
  const [draft, setDraft] = useState<UploadFile | null>();
  const lastSaved = useRef<{ productId: string; draft: UploadFile | null }>(null);
  const attaching = useAttachProductImage();
  const removing = useRemoveProductImage();

  /** Sends a photo once, however often the form around it is tried again. */
  async function save({ id: productId, imageUrl }: Pick<Product, 'id' | 'imageUrl'>) {
    const last = lastSaved.current;
    if (draft === undefined || (last?.productId === productId && last.draft === draft)) return;
    if (draft) await attaching.mutateAsync({ productId, body: imageForm(draft) });
    else if (imageUrl) await removing.mutateAsync(productId);
    lastSaved.current = { productId, draft };
  }

  return { draft, setDraft, save, isPending: attaching.isPending || removing.isPending };
}
