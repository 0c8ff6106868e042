import type { PosOrderItemOption } from './types';

type NamedOption = Pick<PosOrderItemOption, 'optionNameSnapshot' | 'isRemoval'>;

const REMOVAL = /^\s*(?:\d+x\s+)?sin\s+\S/i;

/** "Sin cebolla" and "2x sin sal", but not "Sinfonía". */
export const isRemoval = (text: string) => REMOVAL.test(text);

/**
 * The server may keep an ingredient that is left out under its plain name. Shown like that, the kitchen
 * would put it in.
 */
export const optionName = ({ optionNameSnapshot, isRemoval: isLeftOut }: NamedOption) =>
  isLeftOut && !isRemoval(optionNameSnapshot) ? `Sin ${optionNameSnapshot}` : optionNameSnapshot;
