import { createMemoryStore } from './memoryStore';

/** Whatever a browser stores, any script of the page can read. Only its memory is left for secrets. */
export const secureStore = createMemoryStore();
