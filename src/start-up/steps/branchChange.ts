import { onChangeBranch } from '@/core/session/changeBranch';
import { leaveBranchBehind } from '@/domain/sales/cart/leaveBranchBehind';
import { useSessionStore } from '@/domain/till/sessionStore';

leaveBranchBehind();
onChangeBranch(() => useSessionStore.setState({ activeSession: null, lastClosedSession: null }));
