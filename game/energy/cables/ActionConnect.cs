namespace WrackleGame;

/// <summary>One cable slot in a ring of actions: it starts a cable while it is free, and cuts the one it holds.</summary>
public abstract class ActionConnect<T> : ISelectableActionBase<T> where T : Component
{
    [Authored] int _index;
    [Authored] ActionData _canConnect, _cannotConnect;
    [Authored] EnergyGridConnectCursorProperties _cursorProperties = null!;

    /// <summary>One free slot is as good as another, so the ring has only the first of them.</summary>
    public override bool IsEnabled => HasSlot && (!IsFree || Array.FindIndex(Connector!.Connections, IsEmpty) == _index);
    /// <summary>Whoever lays a second cable by the direction of the first must not cut that one.</summary>
    public override bool ComesLast => !IsFree || !IsEnabled;
    public override Vector3? Way => OtherEnd?.Transform.Position - Connector?.Transform.Position;
    public override bool IsInteractable => HasSlot && (!IsFree || Connector!.CanConnect());

    [OnlyAlive] EnergyGridConnector? Connector => Selectable.OrNull()?.Get<EnergyGridConnector>();
    [OnlyAlive] EnergyGridConnector? OtherEnd => Connector?.Connections.ElementAtOrDefault(_index).OrNull();
    bool HasSlot => _index < Connector?.ConnectionsCapacity;
    protected bool IsFree => Connector?.CanConnect((uint)_index) ?? true;
    ActionData Look => IsFree ? _canConnect : _cannotConnect;

    public override void Trigger()
    {
        if (Connector is not { } connector) return;
        if (IsFree) _cursorProperties.Start(connector, (uint)_index);
        else EnergyGrid.DisconnectWithIndex(connector, (uint)_index);
    }

    static bool IsEmpty(EnergyGridConnector? otherEnd) => !otherEnd.Exists();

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

public sealed class BuildableActionConnect : ActionConnect<Buildable>
{
    /// <summary>Among a building's other actions a slip would cut a cable and leave the town dark.</summary>
    /// <seealso cref="BuildableActionCables"/>
    public override bool IsEnabled => base.IsEnabled && IsFree;
}

public sealed class DecorationActionConnect : ActionConnect<Decoration>;
