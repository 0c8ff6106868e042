import { createContext } from 'react';

/** The small forms around, from the outermost on; empty in what is one form as a whole. */
export const FormPlaceContext = createContext('');
