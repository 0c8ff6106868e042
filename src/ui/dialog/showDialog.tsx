import { askEitherOr } from './askEitherOr';
import type { DialogOptions } from './Dialog';

/**
 * Asks, or tells, over everything on screen. Answers true for the confirm button, and false for
 * the cancel button, a tap outside and the back button.
 */
export const showDialog = async (options: DialogOptions) => (await askEitherOr(options)) ?? false;
