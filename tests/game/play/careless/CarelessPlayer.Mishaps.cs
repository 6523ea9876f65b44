using WrackleGame;

namespace Wrackle.Tests;

// What befalls a town in the worst moment.
sealed partial class CarelessPlayer
{
    const int FewestDrifters = 4;

    /// <summary>Each kind of work loses its people as often as any other, and a captain as often as a passenger.</summary>
    public void KillSomebody()
    {
        var victim = dice.PickByKind(Town.Agents,
            one => (one.Assignment?.Project.Properties, one.IsCaptain, one.ReturnNavigator().Terrain));
        if (Town.Agents.Count < FewestDrifters) GameManager.AgentManager!.SpawnStartingAgent(AgentDescriptor.CreateInstance());
        tell($"{victim!.Name} dies at {victim.Assignment?.Project}");
        victim.KillAgent();
    }

    /// <summary>Some sleep by then, others are busy or on their way. It is their houses that are moved or stored.</summary>
    public void RearrangeAtNightfall()
    {
        if (GameManager.TimeManager!.CurrentDay is not { DayTime: Day.E_DayTime.Day } today) return;
        today.SetPercentualTime(today.DaytimeLength / today.DayLength + 0.001f);
        Wait(dice.Range(0f, 12f));
        // Few towns have the architect's office by then.
        UI.DisplayPanel(PanelID.ArchitectBottomBar);
        Wait();
        foreach (var house in Town.ReturnHouseList().ToArray())
        {
            if (Tool is not MoveBuildableCursorProperties) break;
            var place = house.Transform.Position;
            _tools.Point(place.X, place.Z, place.Y);
            _tools.Press(dice.OneIn(2) ? MouseButton.Right : MouseButton.Left);
            UseTool(3);
        }
        tell($"{Town.ReturnStoredBuildablesCount(onlyBuildings: true)} buildings are in the store");
        var isLeftRunning = Tool is MoveBuildableCursorProperties && !UIManager.IsPaused && dice.OneIn(2);
        if (isLeftRunning) GameSpeedManager.SetGameSpeed(GameSpeed.One, sendEvent: true);
    }
}
