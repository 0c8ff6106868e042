import { type AssignmentFields, hasOwnIncluded } from './assignmentFields';

type PresetFields = Pick<AssignmentFields, 'required' | 'minSelect' | 'maxSelect' | 'freeIncluded'>;

/** The rules that most groups have. */
export const RULE_PRESETS: readonly { label: string; fields: PresetFields }[] = [
  {
    label: 'Obligatorio · elige 1',
    fields: { required: true, minSelect: '1', maxSelect: '1', freeIncluded: '0' },
  },
  {
    label: 'Opcional · elige 1',
    fields: { required: false, minSelect: '0', maxSelect: '1', freeIncluded: '0' },
  },
  {
    label: 'Opcional · varios',
    fields: { required: false, minSelect: '0', maxSelect: '10', freeIncluded: '0' },
  },
  {
    label: '1 gratis, luego cobra',
    fields: { required: false, minSelect: '0', maxSelect: '10', freeIncluded: '1' },
  },
];

/** Without included choices of its own, a group can't have a preset that is about them. */
export const offeredPresets = (fields: AssignmentFields) =>
  RULE_PRESETS.filter((preset) => hasOwnIncluded(fields) || preset.fields.freeIncluded === '0');

/** Compares what was typed: "00" is no preset's number. */
export const matchingPreset = (fields: AssignmentFields) =>
  offeredPresets(fields).find(
    ({ fields: preset }) =>
      preset.required === fields.required &&
      preset.minSelect === fields.minSelect &&
      preset.maxSelect === fields.maxSelect &&
      (!hasOwnIncluded(fields) || preset.freeIncluded === fields.freeIncluded),
  );
