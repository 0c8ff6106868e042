/*
 * Passes a link to React Native's Linking, whose rejection reaches the caller.
 */
import { Linking } from 'react-native';
import type { ExternalLinks } from './types';

export const externalLinks = {
  open: async (url) => {
    await Linking.openURL(url);
  },
} satisfies ExternalLinks;
