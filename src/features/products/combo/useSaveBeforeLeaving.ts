import { useNavigation } from 'expo-router';
import { usePreventRemove } from 'expo-router/react-navigation';
import { confirmDestructive } from '@/ui';

/** Whoever goes back has typed a price to have it: the screen stays until it is saved. */
export function useSaveBeforeLeaving(isUnsaved: boolean, save: () => Promise<boolean>) {
  const navigation = useNavigation();
  usePreventRemove(isUnsaved, async ({ data }) => {
    const leave = () => navigation.dispatch(data.action);
    if (await save()) return leave();
    confirmDestructive({
      title: 'El precio no se guardó',
      message: 'Si salís ahora, el combo sigue con el precio anterior.',
      confirmLabel: 'Salir sin guardar',
      onConfirm: leave,
    });
  });
}
