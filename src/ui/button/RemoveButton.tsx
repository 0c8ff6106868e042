/*
 * An `IconButton` in the danger colour, with a cross unless another icon is given.
 */
import X from 'lucide-react-native/icons/x';
import type { ComponentProps } from 'react';
import { colors } from '../tokens';
import { IconButton } from './IconButton';

/**
 * `icon` becomes optional, and `color` can't be passed because the button sets it itself.
 */
type RemoveButtonProps = Omit<ComponentProps<typeof IconButton>, 'icon' | 'color'> &
  Partial<Pick<ComponentProps<typeof IconButton>, 'icon'>>;

/** Takes a row off a list. */
export const RemoveButton = ({ icon = X, ...button }: RemoveButtonProps) => (
  <IconButton {...button} icon={icon} color={colors.danger} />
);
