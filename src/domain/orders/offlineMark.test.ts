import { offlineMarkOf, withOfflineMark, withoutOfflineMark } from './offlineMark';

it.each([
  ['2026-12-25T19:02:00', true, 'sin sal, bien cocido', '19:02'],
  ['2026-12-24T23:50:00', true, null, '24 dic, 23:50'],
  ['2026-12-24T23:50:00', false, 'sin sal', '24 dic, 23:50'],
])(
  'what was sold at %s, on paper: %s, reads as such beside the note %j',
  (at, isOnPaper, note, soldAt) => {
    jest.useFakeTimers({ now: new Date('2026-12-25T19:30:00') });
    const marked = withOfflineMark(note, { soldAt: at, isOnPaper });
    expect(offlineMarkOf(marked)).toEqual({ soldAt, isOnPaper });
    expect(withoutOfflineMark(marked)).toBe(note);
    expect(offlineMarkOf(note)).toBeNull();
    jest.useRealTimers();
  },
);
