interface Node {
  next: Map<string, Node>;
  end: boolean;
}

const isLetter = (character = '') => /^[a-z]$/.test(character);

/** Replaces blocked words and phrases with "**", but only if they are not part of a longer word. */
export class BlockingTextManager {
  private readonly root: Node = { next: new Map(), end: false };

  constructor(entries: Iterable<string>) {
    for (const entry of entries) this.add(entry.toLowerCase());
  }

  replaceSensitiveWord(text: string): string {
    // Converts each character separately, because some become longer in lower case and would shift all positions after
    // them.
    const letters = Array.from({ length: text.length }, (_, at) => text.charAt(at).toLowerCase());
    let shown = '';
    let insideWord = false;
    for (let at = 0; at < letters.length;) {
      const length: number = insideWord ? 0 : this.longestAt(letters, at);
      shown += length ? '**' : text.charAt(at);
      insideWord = !length && isLetter(letters[at]);
      at += length || 1;
    }
    return shown;
  }

  private add(entry: string): void {
    // Blocking a single character would hide harmless texts.
    if (entry.length < 2) return;
    let node = this.root;
    for (const character of entry) {
      let next = node.next.get(character);
      if (!next) node.next.set(character, (next = { next: new Map(), end: false }));
      node = next;
    }
    node.end = true;
  }

  private longestAt(letters: string[], start: number): number {
    let longest = 0;
    let node = this.root.next.get(letters[start] ?? '');
    for (let end = start + 1; node; end++) {
      if (node.end && !isLetter(letters[end])) longest = end - start;
      node = node.next.get(letters[end] ?? '');
    }
    return longest;
  }
}
