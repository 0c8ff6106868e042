import { ctx } from 'expo-router/_ctx';
import type { ComponentType } from 'react';
import { lateCode } from './lateCode';

export type ScreenModule = { default: ComponentType };

const names: string[] = ctx.keys();

/** The router's files in a browser. What the page holds already is answered at once. */
export const screenFiles = new Map(
  names.map((name) => [
    name,
    lateCode<ScreenModule>(() => {
      const answer = ctx(name);
      return answer._result ?? answer;
    }),
  ]),
);
