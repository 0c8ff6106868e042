import { useEffect } from 'react';
import { create } from 'zustand';

const useFloor = create<{ floor: number | null; covered: number }>(() => ({
  floor: null,
  covered: 0,
}));

/** How far above the window's lower edge notices stand clear of what floats there. */
export const useToastFloor = () => useFloor(({ floor }) => floor);

/** How much of a page's end lies under notices that stay until somebody dismisses them. */
export const useCoveredByNotices = () =>
  useFloor(({ floor, covered }) => (floor === null ? 0 : covered));

export const reportCovered = (covered: number) => useFloor.setState({ covered });

/** Null where there is no such place, as above a form's buttons. */
export function useReportedToastFloor(floor: number | null) {
  useEffect(() => {
    useFloor.setState({ floor });
    return () => useFloor.setState({ floor: null });
  }, [floor]);
}
