namespace WrackleGame;

/// <summary>A definition that has a page in the survival guide.</summary>
public interface ISurvivalGuideIdentifiable
{
    string SurvivalGuideIdentifier { get; }
}
