import { use } from 'react';
import { LowerSheetContext } from './sheetContexts';

/**
 * For a button of a sheet that leads to another screen: also closes the sheets below, which would
 * lie over that screen.
 */
export function useLeaveSheets(onClose: () => void) {
  return use(LowerSheetContext)?.leaveAll ?? onClose;
}
