import { addToast } from './addToast';

/** For what a slow service has found while people went on: it must not lie under a press that is meant for that. */
export const offerLater = (title: string, label: string, show: () => void) =>
  addToast({
    title,
    description: 'Terminá primero lo que está abierto.',
    color: 'warning',
    timeout: 0,
    action: { label, onPress: show },
  });
