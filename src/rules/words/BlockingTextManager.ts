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
    // Convert each character separately. Some become longer in lower case, which would shift all positions after them.
    const characters = Array.from({ length: text.length }, (_, index) => text.charAt(index).toLowerCase());
    let result = '';
    let isInsideWord = false;
    let index = 0;
    while (index < characters.length) {
      const matchLength = isInsideWord ? 0 : this.findLongestMatch(characters, index);
      if (matchLength > 0) {
        result += '**';
        isInsideWord = false;
        index += matchLength;
      } else {
        result += text.charAt(index);
        isInsideWord = isLetter(characters[index]);
        index++;
      }
    }
    return result;
  }

  private addEntry(entry: string): void {
    // Blocking a single character would hide harmless text.
    if (entry.length < 2) return;
    let node = this.root;
    for (const character of entry) {
      let nextNode = node.next.get(character);
      if (!nextNode) {
        nextNode = { next: new Map(), isWordEnd: false };
        node.next.set(character, nextNode);
      }
      node = nextNode;
    }
    node.isWordEnd = true;
  }

  /** Returns the length of the longest blocked entry that begins at `start`, or 0 if there is none. */
  private findLongestMatch(characters: string[], start: number): number {
    let longest = 0;
    let node = this.root.next.get(characters[start] ?? '');
    for (let end = start + 1; node; end++) {
      if (node.isWordEnd && !isLetter(characters[end])) longest = end - start;
      node = node.next.get(characters[end] ?? '');
    }
    return longest;
  }
}
