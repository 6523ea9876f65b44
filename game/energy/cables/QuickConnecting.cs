namespace WrackleGame;

/// <summary>
/// The hot spot where a connector's cables hang: a click on it starts a cable rather than opening the panel. Its sign shows under
/// the pointer, under the energy overlay, and when a tool shows what is in reach.
/// </summary>
public sealed class QuickConnecting : Component
{
    static readonly PerScene<List<QuickConnecting>> All = new(() => []);

    [Authored] EnergyGridConnectCursorProperties _cursorProperties = null!;
    [Authored] SceneObject _connectingParticle = null!;

    SelectionLink _link = null!;
    Collider _collider = null!;
    bool _isInReach;

    public static IReadOnlyList<QuickConnecting> QuickConnectors => All.Value;

    public EnergyGridConnector Component { get; private set; } = null!;

    bool IsPointedAt => GameManager.CursorManager?.SelectionLink == _link && WrackleInputManager.IsPointingAtWorld;

    protected override void OnCreated()
    {
        (Component, _link, _collider) = (GetInParents<EnergyGridConnector>()!, Get<SelectionLink>()!, Get<Collider>()!);
        _link.OnSelected.Add(OnSelected);
        All.Value.Add(this);
    }

    protected override void OnFrame()
    {
        Transform.Position = Component.ConnectionTransform.Position;
        _collider.Enabled = Component.EnergyGrid is not null;
        var isOffered = GameManager.CursorManager?.Properties is null && Overlays.OverlayType == Overlays.Type.Energy;
        _connectingParticle.SetActive((_isInReach || isOffered || IsPointedAt) && Component.CanConnect());
        if (_connectingParticle.ActiveSelf && CameraController.MainCamera is { } camera)
            Transform.Rotation = camera.Transform.Rotation;
    }

    protected override void OnDestroyed() => All.Value.Remove(this);

    /// <summary>Lights those for which the answer is yes, and puts out the others.</summary>
    public static void ShowParticles(Predicate<EnergyGridConnector> isInReach)
    {
        foreach (var spot in QuickConnectors) spot._isInReach = isInReach(spot.Component);
    }

    public static void HideParticles() => ShowParticles(_ => false);

    public void StartLinking()
    {
        if (Component.CanConnect() && GameManager.CursorManager?.Properties != _cursorProperties)
            _cursorProperties.Start(Component);
    }

    // Selecting its owner in any other way selects this link too.
    void OnSelected(bool playSelectionSound)
    {
        if (!IsPointedAt || !Component.CanConnect()) return;
        FinalUpdate.RegisterOneShot(() =>
        {
            if (!this.Exists()) return;
            // Else the next click would find it chosen already, and do nothing.
            Selector.Deselect(_link);
            StartLinking();
        });
    }
}
