/*
 * Starts a building's upgrade or cancels a running one. GetState chooses the look and which of the
 * two Trigger does, while IsInteractable decides separately whether a click counts, so the Upgrade
 * look can show on a command that is refused for now.
 */
namespace WrackleGame;

public sealed class BuildableActionUpgrade : BuildableAction
{
    public enum State { Locked = 0, Upgrade = 1, Cancel = 2 }

    [Authored] ActionData _locked, _upgrade, _cancel;
    [Authored] TermRef _refused;

    public override bool IsEnabled => Selectable is { IsAlive: true, Properties.Upgrade: not null };

    public override bool IsInteractable => IsEnabled && (Building.CanUpgrade() || Building.BuildPhase.IsBeingUpgraded());

    protected override ActionData Look => GetState() switch { State.Locked => _locked, State.Upgrade => _upgrade, _ => _cancel };

    public State GetState()
    {
        // No upgrade at all gives null here, which also counts as Locked.
        if (Building.Properties.Upgrade?.IsUnlocked() != true) return State.Locked;
        return Building.BuildPhase.IsBeingUpgraded() ? State.Cancel : State.Upgrade;
    }

    public override void Trigger()
    {
        if (!IsInteractable) return;
        if (GetState() == State.Cancel) Building.CancelUpgrade();
        else Building.Upgrade();
    }

    public override void RadialMenuSelect(RadialMenu menu)
    {
        if (GetState() != State.Upgrade) return;
        menu.SetUpgradeInfo(Building, upgradeResources: true);
        if (IsInteractable) return;
        var shortage = ResourceManager.ExplainShortage(Building.Properties.UpgradeResources);
        // The building's own reason goes before the shortage, and _refused comes last.
        menu.Describe(Building.ExplainNoUpgrade().GetOrDefault(shortage).GetOrDefault(_refused.Text));
    }
}
