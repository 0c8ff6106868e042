import { useEffect } from 'react';
import { create } from 'zustand';

const useFloor = create<{ floor: number | null }>(() => ({ floor: null }));

/** How far above the window's lower edge notices stand clear of what floats there. */
export const useToastFloor = () => useFloor(({ floor }) => floor);

/** Null where there is no such place, as above a form's buttons. */
export function useReportedToastFloor(floor: number | null) {
  useEffect(() => {
    useFloor.setState({ floor });
    return () => useFloor.setState({ floor: null });
  }, [floor]);
}
