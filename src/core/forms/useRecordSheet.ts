import { useMutation } from '@tanstack/react-query';
import type { RecordWrites } from '@/core/writes/recordWrites';
import { useCreation } from '@/core/writes/useCreation';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { differences } from './differences';
import { type FormProblem, isProblem } from './FieldProblem';
import { useRecordForm } from './useRecordForm';

type RecordSheet<Row extends { id: string }, Input extends object, Fields> = {
  /** Missing for a new one. */
  record: Row | undefined;
  writes: RecordWrites<Row, Input>;
  /** What the form shows at first. */
  fields: Fields;
  /** What is sent of them, or what is wrong with them, in words. */
  read: (fields: Fields) => Input | FormProblem;
  /** Saving does more than to write the fields, so that it goes on without a change. */
  savesUnchanged?: boolean;
  /** What else belongs to a change. */
  alongWith?: (changes: Partial<Input>, input: Input) => Partial<Input>;
  onClose: () => void;
  /** Takes the place of closing the sheet. */
  onSaved?: (record: Row) => void;
  /** Also when the sheet was closed before. */
  onDeleted?: () => void;
  /** None for `deleted` where the writes offer "Deshacer": that notice says it. */
  texts?: Partial<Record<Text, string>>;
};

/** Notices of a success, and what stands above the reason of a failure. */
type Text = 'created' | 'changed' | 'deleted' | 'notCreated' | 'notChanged' | 'notDeleted';

/**
 * The sheet that makes, changes and deletes one record. Only what was changed in it is sent: colleagues
 * may have changed the rest.
 */
export function useRecordSheet<
  Row extends { id: string },
  Input extends object,
  Fields extends object,
>({
  record,
  writes,
  fields: stored,
  read,
  savesUnchanged = false,
  alongWith,
  onClose,
  onSaved = onClose,
  onDeleted,
  texts = {},
}: RecordSheet<Row, Input, Fields>) {
  const { fields, change, isChanged } = useRecordForm(stored);
  const creating = useCreation(writes.create);
  const changing = useMutation(writes.change);
  const deleting = useMutation({ ...writes.remove, meta: { ...record } });
  const { failure, refuse, send, isRunning } = useSheetWrites(onClose);

  /** Goes on with the saved record, if asked to, before the sheet closes. */
  function save(goOn?: (saved: Row) => Promise<Row>) {
    if (isRunning) return;
    const input = read(fields);
    if (isProblem(input)) return refuse(input);
    if (!record) {
      return void send(() => creating.mutateAsync(input), {
        goOn: onSaved,
        doneText: texts.created,
        failedText: texts.notCreated,
      });
    }
    const before = read(stored);
    const changed = differences(isProblem(before) ? record : before, input);
    const changes = alongWith ? alongWith(changed, input) : changed;
    const isSent = Object.keys(changes).length > 0 || savesUnchanged;
    if (!isSent && !goOn) return onSaved(record);
    const write = async () => {
      const saved = isSent ? await changing.mutateAsync({ id: record.id, input: changes }) : record;
      return goOn ? goOn(saved) : saved;
    };
    void send(write, {
      goOn: onSaved,
      doneText: texts.changed,
      failedText: texts.notChanged,
    });
  }

  async function remove({ id }: Row) {
    await deleting.mutateAsync(id);
    onDeleted?.();
  }

  return {
    fields,
    change,
    /** Typed, chosen or switched, and saved nowhere. */
    isChanged,
    failure,
    submit: () => save(),
    /** For a step that works on what the screen shows: saves what was changed, and takes the step. */
    saveAnd: save,
    remove: () =>
      record &&
      void send(() => remove(record), { doneText: texts.deleted, failedText: texts.notDeleted }),
    isPending: creating.isPending || changing.isPending,
    isDeleting: deleting.isPending,
  };
}
