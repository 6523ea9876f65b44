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
    bool IsFree => Connector?.CanConnect((uint)_index) ?? true;
    ActionData Look => IsFree ? _canConnect : _cannotConnect;

    public override void Trigger()
    {
        if (Connector is not { } connector) return;
        if (IsFree) _cursorProperties.Start(connector, (uint)_index);
        else EnergyGrid.DisconnectWithIndex(connector, (uint)_index);
    }

    public override Sprite? GetIcon() => Look.Icon;

    public override TermRef GetLabel() => Look.Label;

    public override TermRef GetDescription() => Look.Description;
}

public sealed class BuildableActionConnect : ActionConnect<Buildable>;

public sealed class DecorationActionConnect : ActionConnect<Decoration>;
