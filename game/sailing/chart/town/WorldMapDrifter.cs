namespace WrackleGame;

/// <summary>A boat on the chart, with the face and the name of the drifter who steers it.</summary>
public sealed class WorldMapDrifter : Component
{
    /// <summary>Grows with the view's distance, as the landmarks do.</summary>
    [Authored] Transform _piece = null!;
    [Authored] SceneObject _sign = null!;
    [Authored] Image _face = null!;
    [Authored] Label _name = null!;
    [Authored] WorldMapHoverNote _hoverNote = null!;
    /// <summary>Strangers have signs too. The second is for one whom the town sails away from.</summary>
    [Authored] TermRef _nameText, _leftText;

    Agent _agent = null!;

    public bool IsPointedAt => IsActiveAndEnabled && _hoverNote.IsPointedAt;

    public void Initialize(Agent agent)
    {
        _agent = agent;
        agent.OnBoatBoard.Add(Enable);
        agent.OnBoatLeave.Add(Disable);
        SceneObject.SetActive(agent.IsCaptain);
    }

    protected override void OnEnabled() => _face.Texture = PortraitGenerator.ReturnPortraitTexture(_agent.Descriptor);

    protected override void OnFrame()
    {
        if (!_agent.Exists()) return;
        Transform.Position = WorldManager.ReturnLocalToWorldPosition(_agent.Transform.Position).Leveled();
        _piece.LocalScale = WorldMapLandmark.Scale;
        var map = WorldMapManager.WorldMap!;
        _sign.SetActive(map.HasRoomForBoats);
        var isInReach = Transform.Position.IsInRangeXZ(map.Townheart.Position, GameplaySettings.ReturnInteractionRadius());
        _name.Text = (isInReach ? _nameText : _leftText).Text.Replace("%NAME%", _agent.Name);
        _piece.Rotation = GameManager.WorldManager!.World!.TownheartRotation * _agent.Transform.Rotation;
    }

    public void Enable() => SceneObject.SetActive(true);

    public void Disable() => SceneObject.SetActive(false);
}
