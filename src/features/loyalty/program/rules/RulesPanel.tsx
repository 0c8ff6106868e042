/*
 * Fills the parts panel with the program's rules. The writes given here have to be the ones
 * RuleForm sends through, since the panel recognises a running save by their functions and locks
 * the edit buttons meanwhile.
 */
import { loyaltyRuleWrites } from '@/domain/guests/loyalty/loyaltyQueries';
import type { LoyaltyRule } from '@/domain/guests/loyalty/types';
import { PartsPanel } from '../parts/PartsPanel';
import { RuleForm } from './components/RuleForm';
import { RuleTexts } from './components/RuleTexts';

type RulesPanelProps = { rules: readonly LoyaltyRule[]; canManage: boolean };

export const RulesPanel = ({ rules, canManage }: RulesPanelProps) => (
  <PartsPanel
    title="Reglas (exclusiones y multiplicadores)"
    noun="regla"
    emptyText="Sin reglas. Excluí productos/categorías de la acumulación o aplicá multiplicadores."
    parts={rules}
    canManage={canManage}
    writes={loyaltyRuleWrites}
    renderTexts={(rule) => <RuleTexts rule={rule} />}
    renderForm={(rule, onClose) => <RuleForm rule={rule} onClose={onClose} />}
  />
);
