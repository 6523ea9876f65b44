namespace WrackleGame;

/// <summary>The town has something to eat or to drink, if only a little.</summary>
public sealed class DialogueConditionProvisionsLeft : IDialogueCondition
{
    [Authored] Item.Tags _tag;

    public bool IsMet() => Provisions.ReturnPortions(_tag) > 0 || Provisions.CountClaims(_tag) != default;
}
