namespace WrackleGame;

/// <summary>A task of the story.</summary>
public sealed class QuestProperties : PersistentProperties
{
    public override Types Type => Types.QuestProperties;
}
