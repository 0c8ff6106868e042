import { createTokenPair } from './tokenPair';

/** The tokens of whoever is signed in to a business. */
export const tokenStore = createTokenPair('kova.accessToken', 'kova.refreshToken');
