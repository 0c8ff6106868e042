import { addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { toUploadFile } from '@/domain/catalog/pictures/uploadFile';
import { imagePicker } from '@/platform/imagePicker';

/** It travels with every save of the design. */
const MAX_LOGO_BYTES = 150 * 1024;

/** `pick` answers a data URL, or null: people know then why, or chose none. */
export function useLogoPicker() {
  const { run, isRunning } = useOneAtATime();
  return { pick: async () => (await run(pickLogo)) ?? null, isPicking: isRunning };
}

async function pickLogo(): Promise<string | null> {
  try {
    const image = await imagePicker.pick({ original: true });
    if (!image) return null;
    if (image.size > MAX_LOGO_BYTES) {
      addToast({
        title: 'La imagen es muy pesada para un logo',
        description:
          'Un logo no necesita más de 150 KB. Probá con el archivo del logo, no con una foto.',
        color: 'warning',
      });
      return null;
    }
    const file = toUploadFile(image);
    if (file) return `data:${file.type};base64,${await base64Of(file.content)}`;
  } catch {
    // Some pictures lie in the cloud, and can't be had without a network.
  }
  addToast({
    title: 'No se pudo leer la imagen',
    description: 'Elegí una imagen JPG, PNG o WebP guardada en el dispositivo.',
    color: 'danger',
  });
  return null;
}

async function base64Of(content: Blob): Promise<string> {
  const bytes = new Uint8Array(await content.arrayBuffer());
  return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));
}
