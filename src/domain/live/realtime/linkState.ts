import { create } from 'zustand';

/** Whether the live link stands, for those who need nothing else of it. One that never stood is not lost. */
export const useLink = create<{ state: 'awaited' | 'up' | 'lost' }>(() => ({ state: 'awaited' }));
