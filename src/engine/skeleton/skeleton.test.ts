import { describe, expect, it } from 'vitest';
import { readSkeleton, type SkeletonFile } from './data';
import { placeBones, Player } from './player';

const FILE: SkeletonFile = {
  bones: [
    { name: 'root' },
    { name: 'arm', parent: 'root', x: 10, rotation: 90 },
    { name: 'hand', parent: 'arm', x: 5 },
  ],
  slots: [{ name: 'glove', bone: 'hand', attachment: 'open', color: 'ff000080' }],
  animations: {
    wave: {
      bones: {
        arm: {
          rotate: [
            { time: 0, angle: 0 },
            { time: 1, angle: -90 },
          ],
        },
      },
      slots: {
        glove: {
          attachment: [{ time: 0.5, name: 'shut' }],
          color: [{ color: 'ff0000ff' }, { time: 1, color: 'ff000000' }],
        },
      },
    },
    rise: {
      bones: {
        root: {
          translate: [
            { y: 0, curve: 'stepped' },
            { time: 1, y: 8 },
            { time: 2, y: 8 },
          ],
        },
      },
    },
    ease: {
      bones: {
        root: {
          translate: [
            { x: 0, curve: 0.5, c2: 0, c3: 1, c4: 1 },
            { time: 1, x: 100 },
          ],
        },
      },
    },
  },
};

function play(name: string, isLoop = false) {
  const player = new Player(readSkeleton(FILE));
  player.play(name, isLoop);
  return player;
}

function hand(player: Player) {
  const matrices = new Float32Array(18);
  placeBones(player.data, player.pose, matrices);
  return [...matrices.subarray(16)].map((n) => Math.round(n * 100) / 100);
}

describe('a skeleton', () => {
  it('moves its bones with their parents, and its slots', () => {
    const player = play('wave');
    expect(hand(player)).toEqual([10, 5]);
    player.advance(0.5);
    expect(hand(player)).toEqual([13.54, 3.54]);
    expect([player.attachments[0], player.pose.at(-1)]).toEqual(['shut', 0.5]);
    player.advance(5);
    expect(hand(player)).toEqual([15, 0]);
  });

  it('follows curves: stepped ones wait, Bézier ones ease', () => {
    const rise = play('rise');
    rise.advance(0.9);
    expect(rise.pose[1]).toBe(0);
    const ease = play('ease');
    ease.advance(0.5);
    expect(ease.pose[0]).toBeGreaterThan(20);
    expect(ease.pose[0]).toBeLessThan(49);
  });

  it('plays a queue, tells each end once, and mixes where asked for', () => {
    const player = play('wave');
    const ends: string[] = [];
    player.onComplete = (name) => ends.push(name);
    player.setMix('wave', 'rise', 0.5);
    player.queue('rise', true);
    player.advance(1);
    expect(player.animation).toBe('rise');
    player.advance(0.25);
    expect(player.pose[7]).toBeCloseTo(45);
    player.advance(0.5);
    expect(player.pose[7]).toBe(90);
    player.advance(1.25);
    player.advance(0.1);
    expect(ends).toEqual(['wave', 'rise']);
    expect(() => player.play('dance')).toThrow('dance');
  });
});
