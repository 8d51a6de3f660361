interface WordNode {
  next: Map<string, WordNode>;
  isWordEnd: boolean;
}

const isLetter = (character = '') => /^[a-z]$/.test(character);

/** Replaces blocked words and phrases with "**", but only if they are not part of a longer word. */
export class BlockingTextManager {
  private readonly root: WordNode = { next: new Map(), isWordEnd: false };

  constructor(entries: Iterable<string>) {
    for (const entry of entries) this.addEntry(entry.toLowerCase());
  }

  replaceSensitiveWord(text: string): string {
    // Converts each character separately, because some become longer in lower case and would shift all positions after
    // them.
    const letters = Array.from({ length: text.length }, (_, at) => text.charAt(at).toLowerCase());
    let result = '';
    let isInsideWord = false;
    for (let at = 0; at < letters.length;) {
      const length: number = isInsideWord ? 0 : this.findLongestMatch(letters, at);
      result += length ? '**' : text.charAt(at);
      isInsideWord = !length && isLetter(letters[at]);
      at += length || 1;
    }
    return result;
  }

  private addEntry(entry: string): void {
    // Blocking a single character would hide harmless texts.
    if (entry.length < 2) return;
    let node = this.root;
    for (const character of entry) {
      let next = node.next.get(character);
      if (!next) node.next.set(character, (next = { next: new Map(), isWordEnd: false }));
      node = next;
    }
    node.isWordEnd = true;
  }

  private findLongestMatch(letters: string[], start: number): number {
    let longest = 0;
    let node = this.root.next.get(letters[start] ?? '');
    for (let end = start + 1; node; end++) {
      if (node.isWordEnd && !isLetter(letters[end])) longest = end - start;
      node = node.next.get(letters[end] ?? '');
    }
    return longest;
  }
}
