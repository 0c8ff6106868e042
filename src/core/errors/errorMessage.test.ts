/*
 * Pins the Spanish title and description that an error of unknown shape ends up with, and the
 * wording of permission denials. Cases run through the exported functions, so the real catalogue,
 * the order of the checks and the filter for server text are tested together. The label resolver
 * outlives a single test, which is why the denial suite sets it back to null after each one.
 */
import { ApiError } from '../api/apiError';
import { ERROR_CATALOG } from './errorCatalog';
import { extractErrorCode, extractErrorMessage, GENERIC_ERROR_MESSAGE } from './errorMessage';
import { describePermissionDenial, setPermissionLabelResolver } from './permissionDenial';

/**
 * Logging is on unless the option is exactly false, so without this every case would write to the
 * console.
 */
const messageOf = (error: unknown) => extractErrorMessage(error, { log: false });

/**
 * With branchScoped true, the texts stay free of the hint about the active branch, which a false
 * or absent value adds.
 */
const denial = {
  required: ['POS_VOID_ORDER'],
  missing: ['POS_VOID_ORDER'],
  mode: 'all' as const,
  action: 'void',
  branchScoped: true,
};
const NO_CONNECTION = 'Sin conexión';
const TOO_SLOW = 'La conexión tardó demasiado';
const NOT_DONE = 'No se pudo completar la acción';

describe('extractErrorMessage', () => {
  // Rows with two clues fix the precedence: a permission beats a code, a catalogued code beats the
  // message, and an unknown code leaves the decision to message, name and status. The code
  // toString is inherited by plain objects, so it must fail the own-property check instead of
  // yielding a function as an entry. Fields of the wrong type count as absent: the status '500' is
  // no server failure.
  it.each<[string, unknown, string]>([
    ['nothing', undefined, NOT_DONE],
    ['a bare text', 'boom', NOT_DONE],
    ['a known code', { errorCode: 'POS_SESSION_NOT_OPEN' }, 'No hay caja abierta'],
    [
      'a code in the older field',
      { errorCode: null, code: 'FORBIDDEN' },
      'No tienes permiso para hacer esto',
    ],
    [
      'a known code behind a lost connection',
      { errorCode: 'POS_SESSION_NOT_OPEN', message: 'Failed to fetch' },
      'No hay caja abierta',
    ],
    [
      'a denial before its code',
      { errorCode: 'POS_SESSION_NOT_OPEN', permission: denial },
      'No tenés permiso para hacer esto',
    ],
    ['a code that every object has', { errorCode: 'toString' }, NOT_DONE],
    [
      'an unknown code with a server failure',
      { errorCode: 'NEW_CODE', status: 503 },
      'Error en el servidor',
    ],
    ['no network in Chromium', new TypeError('Failed to fetch'), NO_CONNECTION],
    ['no network in React Native', new TypeError('Network request failed'), NO_CONNECTION],
    [
      'no network in Firefox',
      new TypeError('NetworkError when attempting to fetch resource.'),
      NO_CONNECTION,
    ],
    ['no network in WebKit', new TypeError('Load failed'), NO_CONNECTION],
    [
      "no network in Expo's fetch",
      new Error('fetch failed: Unable to resolve host "api.test"'),
      NO_CONNECTION,
    ],
    [
      'a time-out',
      Object.assign(new Error('Request timed out'), { name: 'TimeoutError' }),
      TOO_SLOW,
    ],
    ['a time-out without a name', new TypeError('Network request timed out'), TOO_SLOW],
    [
      'a printer that failed',
      Object.assign(new Error('La impresora no quedó lista.'), { name: 'PrintTransportError' }),
      'La impresora no quedó lista.',
    ],
    [
      'fields of the wrong type',
      { errorCode: 7, message: ['x'], status: '500', name: {} },
      NOT_DONE,
    ],
    [
      'a wrong message where the server text counts',
      { errorCode: 'PERMISSION_DENIED', message: 5 },
      'No se puede autorizar acá',
    ],
  ])('%s', (_case, error, title) => {
    expect(messageOf(error).title).toBe(title);
  });

  it('names the status of a refused request', () => {
    // The title equals the generic one, but this is a separate object, so errorText does not
    // replace it with a fallback.
    expect(messageOf({ errorCode: 'NEW_CODE', status: 409 })).toEqual({
      title: NOT_DONE,
      description: 'Solicitud rechazada (409). Si el problema persiste, contacta al equipo.',
    });
  });

  // Length counts after trimming, from 12 to 240 inclusive: the 11-character row has 15 with its
  // spaces and would pass untrimmed. The prose row has a space after its dot and before its
  // bracket, whereas a call has letters running straight through both, as in prisma.update(.
  it.each([
    ['12 characters', '  Hazlo tú ya.  ', true],
    ['11 characters', '  Corto 11 ch  ', false],
    ['240 characters', 'x'.repeat(240), true],
    ['241 characters', 'x'.repeat(241), false],
    ['dots and brackets of plain prose', 'Tu rol vence a las 10. Pide otro (nuevo).', true],
    ['an address', 'Mira https://kova.test para saber más', false],
    ['markup', 'Cannot read {id} of the order', false],
    ['a stack trace', 'Falló al guardar at Orders.save', false],
    ['what an answer without words reads', new ApiError(409).message, false],
    ['a call', 'Falló prisma.update(order) en la base', false],
  ])('shows the server text only when it was written for people: %s', (_case, message, isShown) => {
    // Read from the catalogue, so rewording the entry does not break these cases.
    const ours = ERROR_CATALOG.PERMISSION_DENIED?.description;
    const { description } = messageOf({ errorCode: 'PERMISSION_DENIED', message });
    expect(description).toBe(isShown ? message.trim() : ours);
  });

  it('keeps our text for codes that do not prefer the server text', () => {
    // Long enough and free of technical marks, so only the entry's missing preference for server
    // text can keep it out.
    const message = 'Un texto del servidor que se podría mostrar';
    expect(messageOf({ errorCode: 'USER_NOT_FOUND', message })).toEqual({
      title: 'Usuario no encontrado',
    });
  });

  it('logs every error unless told not to', () => {
    const write = jest.spyOn(console, 'error').mockImplementation();
    // Identity matters here, not just equal text, because callers recognise the generic case by
    // comparing references.
    expect(extractErrorMessage(null)).toBe(GENERIC_ERROR_MESSAGE);
    messageOf(null);
    extractErrorCode(null);
    // Three calls leave one entry: messageOf switches logging off and extractErrorCode never logs.
    // This has to be read before mockRestore, which also clears the recorded calls.
    expect(write.mock.calls).toEqual([['[error]', null]]);
    write.mockRestore();
  });
});

describe('describePermissionDenial', () => {
  afterEach(() => setPermissionLabelResolver(null));

  const NO_BRANCH = 'Puede que no haya una sucursal activa: elegí una y probá de nuevo.';

  // One missing key takes the singular sentence, two take the plural, and an empty list gives no
  // description. An empty record still gets the branch hint alone.
  it.each<[Parameters<typeof describePermissionDenial>[0], string | undefined]>([
    [denial, 'Te falta el permiso "POS_VOID_ORDER".'],
    [{ ...denial, missing: ['A', 'B'] }, 'Te faltan estos permisos: "A", "B".'],
    [{ ...denial, mode: 'any' }, 'Necesitás alguno de estos permisos: "POS_VOID_ORDER".'],
    [{ ...denial, missing: [] }, undefined],
    [{ ...denial, branchScoped: false }, `Te falta el permiso "POS_VOID_ORDER". ${NO_BRANCH}`],
    [{}, NO_BRANCH],
  ])('%j', (record, description) => {
    expect(describePermissionDenial(record)).toEqual({
      title: 'No tenés permiso para hacer esto',
      ...(description && { description }),
    });
  });

  it('falls back to the key when a label cannot be had', () => {
    // Key A makes the resolver throw and B gets an empty label, so both appear as keys, while C
    // keeps its label: one failure does not spoil the others.
    setPermissionLabelResolver((key) => {
      if (key === 'A') throw new Error('no dictionary');
      return key === 'B' ? '' : 'Anular órdenes';
    });
    const { description } = describePermissionDenial({ ...denial, missing: ['A', 'B', 'C'] });
    expect(description).toBe('Te faltan estos permisos: "A", "B", "Anular órdenes".');
  });
});
