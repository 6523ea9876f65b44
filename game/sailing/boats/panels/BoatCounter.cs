namespace WrackleGame;

/// <summary>Boats and berths on the town's board, from the first berth on.</summary>
public sealed class BoatCounter : SceneBehaviour
{
    [Authored] Label _boatsText = null!, _mooringPointText = null!;
    [Authored] SceneObject _display = null!;

    protected override void OnStarted()
    {
        if (Community.PlayerCommunity is not { } town) return;
        town.MooringPointsUpdatedEvent.Add(UpdateCounter);
        town.BoatsUpdatedEvent.Add(UpdateCounter);
        UpdateCounter();
    }

    void UpdateCounter()
    {
        if (Community.PlayerCommunity is not { } town) return;
        var berths = town.ReturnAllMooringPoints(onlyAvailable: false).Count;
        (_boatsText.Text, _mooringPointText.Text) = ($"{town.ReturnAllBoats(returnOnlyFinished: false).Count}", $"{berths}");
        if (berths > 0) _display.SetActive(true);
    }
}
