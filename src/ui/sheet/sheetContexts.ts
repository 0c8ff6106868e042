import { createContext, type Dispatch, type SetStateAction, use } from 'react';

/** True for what a sheet is given as its `sheets`. */
export const NestedSheetContext = createContext(false);

/** The height of the header band that the content runs behind. */
export const BehindHeaderContext = createContext(0);

/** Counts the sheets that stand open on this one. */
export const CoverSheetContext = createContext<Dispatch<SetStateAction<number>> | null>(null);

export type ReportOverflow = (contentHeight: number, viewportHeight: number) => void;

/** Asks the sheet to expand when the content is taller than what shows of it. */
export const SheetOverflowContext = createContext<ReportOverflow | null>(null);

/** True once the sheet has expanded to its full height. */
export const SheetExpandedContext = createContext(false);

/** The height that content must leave free at its top. */
export const useSheetHeaderInset = () => use(BehindHeaderContext);
