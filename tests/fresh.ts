import { vi } from 'vitest';

// All test files share a process. Reload the game's own modules for each file so that test files cannot affect each
// other.
vi.resetModules();
vi.unstubAllGlobals();
vi.useRealTimers();
