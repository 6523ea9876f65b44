namespace WrackleGame;

/// <summary>A button for one of the player's settings about building; the setting is saved at once.</summary>
public abstract class BuildingSettingToggle : UIInteractableTooltippedToggle
{
    protected static GameplayPlayerData Options => Settings.Instance!.GameplayPlayerData;

    protected abstract bool Setting { get; set; }

    // The same setting has a button in each drawer.
    protected override void OnEnabled() => base.Toggle(Setting, sendEvent: false);

    public override void Toggle(bool toggled, bool sendEvent)
    {
        base.Toggle(toggled, sendEvent);
        Setting = toggled;
        Settings.Instance!.Save();
    }
}

public sealed class GridBuildingToggle : BuildingSettingToggle
{
    protected override bool Setting { get => Options.SnapBuilding; set => Options.SnapBuilding = value; }
}

public sealed class ShowBuildingGridToggle : BuildingSettingToggle
{
    protected override bool Setting { get => Options.ShowBuildingGrid; set => Options.ShowBuildingGrid = value; }

    public override void Toggle(bool toggled, bool sendEvent)
    {
        base.Toggle(toggled, sendEvent);
        new GameEvent(GameEventType.ShowBuildGridSettingUpdated).Dispatch();
    }
}
