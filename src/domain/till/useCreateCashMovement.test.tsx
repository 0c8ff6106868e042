/*
 * Books cash movements through the hook against a demo server whose switches lose requests, lose
 * answers or return errors, then counts what that server has in its books. A movement whose answer
 * was lost has to count as done, one that never arrived can be sent again, and one in doubt holds
 * up the next. Each test starts its own shift, so the counts begin at nothing.
 */
import '@/core/device/writeBehindStorage';
import { renderHook, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { bookCashMovement } from '#demo/flows/cashMovements';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { repeatPosts } from '#tests/repeatPosts';
import { startTestShift } from '#tests/startTestShift';
import { setToastAdapter } from '@/core/notices/addToast';
import { useCreateCashMovement } from './useCreateCashMovement';

// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

const path = 'pos-sessions/*/cash-movements';
/**
 * Two calls with the same amount are alike in type, amount and reason, which is all that isLike
 * compares.
 */
const register = (amount = 5000) => {
  const { result } = renderHook(() => useCreateCashMovement(SAMPLE_TILL), shift);
  return result.current.mutateAsync({ dto: { type: 'CASH_IN', amount, reason: 'Sencillo' } });
};
const booked = () => [...shift.demo.state.cashMovements.values()].map(({ amount }) => amount);

it('takes a movement whose answer was lost for done, and never for an earlier one like it', async () => {
  await register();
  // The server books this one and loses only the answer, so the hook has to find a second
  // movement, not take the first for it.
  shift.demo.switches.add({ method: 'POST', path, lose: 'answer' });
  await expect(register()).resolves.toMatchObject({ amount: '5000.00' });
  expect(booked()).toHaveLength(2);

  // A colleague puts in as much at that moment, for something else.
  const till = found(shift.demo.state.tills.get(SAMPLE_TILL), 'the till');
  // The colleague's 5000 appears just as the request gets lost, and only its reason tells that it
  // isn't this one.
  const when = () => {
    bookCashMovement(shift.demo, till, { type: 'CASH_IN', amount: '5000.00', reason: 'Hielo' });
    return true;
  };
  shift.demo.switches.add({ method: 'POST', path, lose: 'request', when });
  await expect(register()).rejects.toThrow();
  expect(booked()).toHaveLength(3);
  await register();
  expect(booked()).toHaveLength(4);
});

it('looks up what was sent before the line broke, before it sends anything else', async () => {
  const { switches } = shift.demo;
  await register(1000);
  switches.add({ method: 'POST', path, lose: 'answer' });
  // The list can be read while it holds only the 1000 and fails once the 5000 is in it, so the
  // look after the sending gets no answer.
  switches.add({ method: 'GET', path, lose: 'request', when: () => booked().length > 1 });
  const unsure = { code: 'WRITE_MAYBE_DONE' };
  await expect(register()).rejects.toMatchObject(unsure);
  // With the earlier movement still in doubt, a failed look stops this call before it books
  // anything.
  switches.add({ method: 'GET', path, lose: 'request' });
  await expect(register()).rejects.toMatchObject(unsure);
  // A server that stumbles hasn't said that nothing is there.
  for (const status of [500, 503, 429]) {
    switches.add({ method: 'GET', path, answer: { status } });
    await expect(register()).rejects.toMatchObject(unsure);
  }
  expect(booked()).toEqual(['1000.00', '5000.00']);

  // The look now succeeds and finds the 5000, so the 7000 is held back until people have read
  // that. The next call sends it.
  await expect(register(7000)).rejects.toThrow(/movimiento anterior de \$5\.000.* sí se registró/);
  await register(7000);
  expect(booked()).toEqual(['1000.00', '5000.00', '7000.00']);
});

it('takes a movement for done that the server has booked before it stumbled', async () => {
  shift.demo.switches.add({ method: 'POST', path, lose: 'answer', answer: { status: 500 } });
  await expect(register()).resolves.toMatchObject({ amount: '5000.00' });
  expect(booked()).toHaveLength(1);
});

it('tells of a movement that the system has sent twice by itself, and of no other', async () => {
  const say = jest.fn();
  setToastAdapter({ add: say });
  await register();
  const till = found(shift.demo.state.tills.get(SAMPLE_TILL), 'the till');
  // Returning false leaves the post itself alone; the callback only books another movement in
  // between, which mustn't be taken for a double.
  const when = () => {
    bookCashMovement(shift.demo, till, { type: 'CASH_OUT', amount: '2000.00', reason: 'Hielo' });
    return false;
  };
  shift.demo.switches.add({ method: 'POST', path, when });
  await register();
  shift.demo.switches.clear();
  const twice = repeatPosts();
  await register(7000);
  twice.mockRestore();
  await waitFor(() => expect(say).toHaveBeenCalled());
  // These are 5000, 2000 out, 5000 again and 7000 twice. Only the last pair is told of, although
  // the two of 5000 are alike as well.
  expect(booked()).toHaveLength(5);
  expect(say.mock.calls).toEqual([
    [
      expect.objectContaining({
        title: 'El movimiento quedó registrado dos veces',
        description: expect.stringContaining('$7.000'),
      }),
    ],
  ]);
});

it('leaves a refused movement alone, and says so where the sheet has gone with its till', async () => {
  const say = jest.fn();
  setToastAdapter({ add: say });
  const answer = { status: 409, body: { errorCode: 'POS_SESSION_NOT_OPEN' } };
  shift.demo.switches.add({ method: 'POST', path, answer });
  await expect(register()).rejects.toMatchObject({ errorCode: 'POS_SESSION_NOT_OPEN' });
  expect(say).toHaveBeenCalledWith(expect.objectContaining({ title: 'No hay caja abierta' }));
  // A refusal leaves nothing in doubt, so the same movement can go out at once.
  await register();
  expect(booked()).toHaveLength(1);
});
