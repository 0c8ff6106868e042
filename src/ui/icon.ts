import type { ComponentType } from 'react';

/** An icon of the icon set, or a drawing of our own that takes the same settings. */
export type Icon = ComponentType<{ size?: number; color?: string; strokeWidth?: number }>;
