namespace WrackleGame;

/// <summary>What somebody can say.</summary>
public sealed class DialogueTreeProperties : PersistentProperties
{
    public override Types Type => Types.DialogueProperties;
}
