import { useState } from 'react';
import type { ErrorMessage } from '@/core/errors/errorMessage';
import { addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { imagePicker } from '@/platform/imagePicker';
import type { PickedImage } from '@/platform/imagePicker/types';
import { type UploadPhase, uploadErrorToast } from './uploadErrorToast';
import { MAX_UPLOAD_BYTES, toUploadFile, type UploadFile, uploadImage } from './uploadFile';

/**
 * Lets the user choose a picture. Both functions answer nothing when none was chosen, when it failed
 * (the user knows already), and while another one of the same hook runs.
 */
export function useImageUpload(folder = 'products') {
  const [phase, setPhase] = useState<UploadPhase | null>(null);
  const [error, setError] = useState<ErrorMessage | null>(null);
  const { run } = useOneAtATime();

  async function choose<Result>(use: (file: UploadFile) => Result | Promise<Result>) {
    setError(null);
    let current: UploadPhase = 'selection';
    const enter = (next: UploadPhase) => {
      current = next;
      setPhase(next);
    };
    try {
      enter('selection');
      const image = await imagePicker.pick();
      enter('prepare');
      const file = image && acceptedFile(image);
      if (!file) return undefined;
      enter('upload');
      return await use(file);
    } catch (failure) {
      const message = uploadErrorToast(failure, current);
      setError(message);
      addToast({ ...message, color: 'danger' });
      return undefined;
    } finally {
      setPhase(null);
    }
  }

  return {
    /** Answers the public address of the uploaded picture. */
    pickAndUpload: () => run(() => choose((file) => uploadImage(file, folder))),
    /** Sends nothing: the caller does, once there is something to attach the picture to. */
    pick: () => run(() => choose((file) => file)),
    isSelecting: phase === 'selection',
    isUploading: phase === 'upload',
    error,
  };
}

function acceptedFile(image: PickedImage) {
  if (image.size > MAX_UPLOAD_BYTES) {
    addToast({ title: 'Imagen muy grande (máx 10 MB)', color: 'warning' });
    return undefined;
  }
  const file = toUploadFile(image);
  if (!file) {
    addToast({
      title: 'Formato de imagen no compatible',
      description: 'Elegí una foto JPG, PNG o WebP.',
      color: 'warning',
    });
  }
  return file;
}
