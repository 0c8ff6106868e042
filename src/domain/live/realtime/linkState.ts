import { create } from 'zustand';

/** What is known of the live link, for those who need nothing else of it. */
export const useLink = create(() => ({ isDown: false }));
