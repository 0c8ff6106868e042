import { onChangeBranch } from '@/core/session/changeBranch';
import { clearTableOnBranchChange } from '@/domain/cart/clearTableOnBranchChange';
import { useSessionStore } from '@/domain/till/sessionStore';

clearTableOnBranchChange();
onChangeBranch(() => useSessionStore.setState({ activeSession: null, lastClosedSession: null }));
