/*
 * Walks the drifter to its house, or to the closest construction when it has none, and advances
 * the disease a little each frame until that disease ends or is replaced. The run records the bed
 * and icon it used, and Stop reads both to undo them, so it works after a full sleep as well as
 * after an interruption.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>Sleeps a disease off: in the drifter's own bed, or else on the nearest deck.</summary>
public sealed class DiseaseSleep : TaskBase
{
    Rejuvenator? _beds;
    IconProperties? _icon;

    public override TaskType Type => TaskType.DiseaseSleep;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        var pollution = agent.Vitals.Pollution;
        if (pollution.CurrentDisease is not { } disease) yield break;
        var house = agent.ReservedHouse.OrNull();
        yield return MoveAgentCoroutine(house.Exists() ? house.Get<Target>() : agent.ReturnClosestConstruction(true).Target);
        // Set only after the walk, so a Stop on the way finds no bed to leave; on a deck it stays
        // null.
        _beds = house.OrNull()?.Rejuvenator;
        _beds.OrNull()?.AddAgent(agent);
        agent.UpdateActivity(Activity.Sleeping);
        agent.WorldIconHandler.AddIcon(_icon = disease.Icon);
        while (pollution.CurrentDisease == disease && !disease.Progress(agent, Clock.Delta)) yield return null;
        Stop();
    }

    public override void Stop()
    {
        // The icon goes first, because a sleeper without a bed returns on the next line.
        if (_icon is not null) _agent.WorldIconHandler.RemoveIcon(_icon);
        if (!_beds.Exists()) return;
        _beds.RemoveAgent(_agent, GameManager.AgentManager?.AgentParent);
        _agent.StepOutOf(_beds.Buildable);
    }
}
