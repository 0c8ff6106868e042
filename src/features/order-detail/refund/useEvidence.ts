import { useState } from 'react';
import { addToast } from '@/core/notices/addToast';
import { useImageUpload } from '@/domain/catalog/pictures/useImageUpload';

const MOST_PHOTOS = 5;

/** Photos that show why money is given back. */
export function useEvidence(isRequired: boolean) {
  const [urls, setUrls] = useState<readonly string[]>([]);
  const { pickAndUpload, isSelecting, isUploading } = useImageUpload('refund-evidence');
  return {
    urls,
    isRequired,
    /** Also while a photo is on its way: the money would go back without it. */
    isMissing: isUploading || (isRequired && urls.length === 0),
    isUploading: isSelecting || isUploading,
    async add() {
      if (urls.length >= MOST_PHOTOS) {
        addToast({ title: `Máximo ${MOST_PHOTOS} fotos`, color: 'warning' });
        return;
      }
      const url = await pickAndUpload();
      if (url) setUrls((known) => [...known, url]);
    },
    remove: (url: string) => setUrls((known) => known.filter((one) => one !== url)),
  };
}

export type Evidence = ReturnType<typeof useEvidence>;
