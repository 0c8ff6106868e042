import { useEffect, useId } from 'react';
import { create } from 'zustand';

/** Where the sheets on screen begin, by sheet. */
const useSheetTops = create<Readonly<Record<string, number>>>(() => ({}));

/** Lets the notices know of a sheet, whose close button they would cover. */
export function useReportedSheet(top: number | null) {
  const id = useId();
  useEffect(() => {
    if (top === null) return;
    useSheetTops.setState({ [id]: top });
    return () => {
      const { [id]: _gone, ...others } = useSheetTops.getState();
      useSheetTops.setState(others, true);
    };
  }, [id, top]);
}

/** Whether a sheet begins above `line`. */
export const useIsSheetAbove = (line: number) =>
  useSheetTops((tops) => Object.values(tops).some((top) => top < line));
