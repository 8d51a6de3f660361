import { vi } from 'vitest';

// All test files share a process. Each file loads the game's own code again, so that it does not see changes by others.
vi.resetModules();
vi.unstubAllGlobals();
vi.useRealTimers();
