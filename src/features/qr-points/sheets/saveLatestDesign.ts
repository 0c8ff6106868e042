import { onClearUser } from '@/core/session/clearUserHooks';
import type { QrSheetLayout } from './qrSheetLayout';

/** What the service has yet to store. It outlives the sheet in which it was made. */
let unsaved: QrSheetLayout | null = null;
let isSaving = false;

export const unsavedDesign = () => unsaved;

/**
 * One save at a time, or an older one could arrive last. Those made meanwhile are skipped for the
 * latest; only its failure counts.
 */
export async function saveLatestDesign(
  design: QrSheetLayout,
  send: (design: QrSheetLayout) => Promise<unknown>,
) {
  unsaved = design;
  if (isSaving) return;
  isSaving = true;
  try {
    while (unsaved) await sendOne(unsaved, send);
  } finally {
    isSaving = false;
  }
}

async function sendOne(design: QrSheetLayout, send: (design: QrSheetLayout) => Promise<unknown>) {
  try {
    await send(design);
  } catch (error) {
    if (unsaved === design) {
      unsaved = null;
      throw error;
    }
  }
  if (unsaved === design) unsaved = null;
}

// The next one to sign in may belong to another business.
onClearUser(() => {
  unsaved = null;
});
