namespace WrackleGame;

/// <summary>One cable slot in a ring of actions: it starts a cable while it is free, and cuts the one it holds.</summary>
public abstract class ActionConnect<T> : ISelectableActionBase<T> where T : Component
{
    [Authored] int _index;
    [Authored] ActionData _canConnect, _cannotConnect;
    [Authored] EnergyGridConnectCursorProperties _cursorProperties = null!;

    public override bool IsEnabled => _index < Connector?.ConnectionsCapacity;
    public override bool IsInteractable => IsEnabled && (!IsFree || Connector!.CanConnect());

    [OnlyAlive] EnergyGridConnector? Connector => Selectable.OrNull()?.Get<EnergyGridConnector>();
    [OnlyAlive] EnergyGridConnector? OtherEnd => Connector?.Connections.ElementAtOrDefault(_index).OrNull();
    bool IsFree => Connector?.CanConnect((uint)_index) ?? true;
    ActionData Look => IsFree ? _canConnect : _cannotConnect;

    public override void Trigger()
    {
        if (Connector is not { } connector) return;
        if (IsFree) _cursorProperties.Start(connector, (uint)_index);
        else EnergyGrid.DisconnectWithIndex(connector, (uint)_index);
    }

    // One cable looks like another in the ring: what hangs at its far end is named, and outlined.
    public override void RadialMenuSelect(RadialMenu menu)
    {
        if (OtherEnd is not { } other) return;
        menu.Describe(Look.Description.Text.Replace("%NAME%", other.Name));
        other.OutlineRenderer.OrNull()?.UpdateHoverObject(ignoreUI: true);
    }

    public override void RadialMenuDeselect(RadialMenu menu) => OtherEnd?.OutlineRenderer.OrNull()?.ResetOutline();

    public override Sprite? GetIcon() => Look.Icon;

    public override TermRef GetLabel() => Look.Label;

    public override TermRef GetDescription() => IsInteractable ? Look.Description : _cursorProperties.NotFinished;
}

public sealed class BuildableActionConnect : ActionConnect<Buildable>;

public sealed class DecorationActionConnect : ActionConnect<Decoration>;
