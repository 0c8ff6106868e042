/*
 * Checks that an error toast offers a button only where the error has a remedy, and that pressing
 * it navigates. Substitute adapters record the toasts and the navigation.
 */
import { setNavigationAdapter } from '@/core/api/apiClient';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { showErrorToast } from './errorToast';

it('offers the way out that an error has', () => {
  const toasts: AddToastOptions[] = [];
  const navigate = jest.fn();
  setToastAdapter({ add: (options) => `t${toasts.push(options)}` });
  setNavigationAdapter({ navigate });
  const write = jest.spyOn(console, 'error').mockImplementation();

  showErrorToast({ errorCode: 'POS_SESSION_NOT_OPEN' });
  // The code is a name inherited by plain objects, so it must not match the catalogue; status 500
  // then decides the title.
  showErrorToast({ errorCode: 'constructor', status: 500 });
  write.mockRestore();

  expect(toasts).toEqual([
    {
      title: 'No hay caja abierta',
      description: 'Abre la caja antes de registrar ventas o movimientos.',
      color: 'danger',
      action: { label: 'Abrir caja', onPress: expect.any(Function) },
    },
    expect.objectContaining({ title: 'Error en el servidor', action: undefined }),
  ]);
  toasts[0]?.action?.onPress();
  expect(navigate).toHaveBeenCalledWith({ to: '/pos/session' });
});
