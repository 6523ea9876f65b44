namespace WrackleGame;

/// <summary>A small authored question about the state of the run.</summary>
public interface IScenarioTriggerableCondition
{
    bool IsMet();
}
