import { use } from 'react';
import { NestedSheetContext } from './sheetContexts';

/**
 * For a button of a sheet that leads to another screen: also closes the sheets below, which would
 * lie over that screen.
 */
export function useLeaveSheets(onClose: () => void) {
  return use(NestedSheetContext)?.onBack ?? onClose;
}
