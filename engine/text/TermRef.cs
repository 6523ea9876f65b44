namespace Keel;

/// <summary>Names a text of the game. What it says is looked up when asked, in the language of that moment.</summary>
public readonly record struct TermRef(string? Term)
{
    public bool IsEmpty => string.IsNullOrEmpty(Term);

    /// <summary>The translation with its parameters filled in; nothing for an empty reference.</summary>
    public string Text => IsEmpty ? "" : Texts.Get(Term!);

    public bool HasText => !IsEmpty && Texts.Has(Term!);

    public override string ToString() => Text;
}
