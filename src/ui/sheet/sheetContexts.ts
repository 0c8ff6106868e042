import { createContext, use } from 'react';

/** Those that stand on a sheet leave together with it. */
type LowerSheet = { isShown: boolean };

/** What a sheet tells the ones that it is given as its `sheets`. */
export const LowerSheetContext = createContext<LowerSheet | null>(null);

/** The height of the header band that the content runs behind. */
export const BehindHeaderContext = createContext(0);

type ReportOverflow = (contentHeight: number, viewportHeight: number) => void;

/** Asks the sheet to expand when the content is taller than what shows of it. */
export const SheetOverflowContext = createContext<ReportOverflow | null>(null);

/** True once the sheet has expanded to its full height. */
export const SheetExpandedContext = createContext(false);

/** The height that content must leave free at its top. */
export const useSheetHeaderInset = () => use(BehindHeaderContext);
