namespace WrackleGame;

/// <summary>An authored listener that decides when its triggerables are tried.</summary>
public interface IScenarioTrigger
{
    IEnumerable<ScenarioTriggerableBase> Triggerables { get; }

    void Initialize();

    void Uninitialize();
}
