namespace WrackleGame;

/// <summary>
/// Films one of the story's great moments while its object is active. The camera flies out over the open sea and keeps the
/// subject in view; the HUD is away meanwhile, and "cancel" brings the player's own view back at once.
/// </summary>
[Order(10)]
public sealed class StoryFilm : Component, ICancelable
{
    [Authored] Camera _camera = null!;
    [Authored] Transform _subject = null!;
    /// <summary>Seconds, with the flights there and back.</summary>
    [Authored] float _duration = 15, _flight = 1.6f;
    /// <summary>From the subject, away from the town's heart: as many times the subject's scale, and never nearer.</summary>
    [Authored] float _distance = 36, _leastDistance = 30;
    /// <summary>Of the camera, against its distance.</summary>
    [Authored] float _height = 0.2f;
    /// <summary>The point of the subject that is in the middle of the picture, in its scale.</summary>
    [Authored] float _aim = 5;
    /// <summary>Degrees a second round the subject.</summary>
    [Authored] float _turn = 2;

    Vector3 _seawards;
    float _age;

    static Camera? PlayersCamera => CameraController.Instance?.Camera;

    protected override void OnEnabled()
    {
        _age = 0;
        _camera.Layers = ~(int)WorldLayers.Signs;
        _seawards = (_subject.Position - Construction.TownheartPosition).Leveled().Direction();
        if (_seawards.Near(Vector3.Zero)) _seawards = Vector3.UnitZ;
        WrackleInputManager.PushCancelable(this);
        GameSpeedManager.SetFlag(GameSpeedFlags.Film, true);
    }

    protected override void OnLateFrame()
    {
        _age += Clock.UnscaledDelta;
        // The chart has a camera of its own.
        if (_age >= _duration || UIManager.State == UIState.Map || PlayersCamera is not { } players)
        {
            SceneObject.SetActive(false);
            return;
        }
        players.Enabled = false;
        // The talk that leads to a moment brings the HUD back when it ends.
        ShowHud(false);
        PlaceCamera(players.Transform);
    }

    protected override void OnDisabled()
    {
        WrackleInputManager.RemoveCancelable(this);
        GameSpeedManager.SetFlag(GameSpeedFlags.Film, false);
        if (UIManager.State != UIState.Map && PlayersCamera is { } players) players.Enabled = true;
        ShowHud(true);
        // Whoever has begun to talk meanwhile stays where he is.
        DialoguePanel.Instance?.HideLayersAgain();
        EventSystem.SpendPress();
    }

    public Front Front => Front.Talk;

    public bool TryCancel()
    {
        SceneObject.SetActive(false);
        return true;
    }

    static void ShowHud(bool shown)
    {
        GameManager.UIManager?.SetUILayersActive(UIElementsLayer.PlayLayers, shown);
        GameManager.UIManager?.SetGameInputsBlockerActive(!shown);
    }

    void PlaceCamera(Transform players)
    {
        var size = _subject.LocalScale.X;
        var distance = MathF.Max(_leastDistance, _distance * size);
        var way = Vector3.Transform(_seawards, Angles.FromEuler(0, _turn * _age, 0));
        var eye = _subject.Position.Leveled() + way * distance + Vector3.UnitY * (_height * distance);
        var facing = Angles.LookRotation(_subject.Position + Vector3.UnitY * (_aim * size) - eye);
        var share = Numbers.SmoothStep(0, 1, MathF.Min(_age, _duration - _age) / _flight);
        _camera.Transform.Position = Vector3.Lerp(players.Position, eye, share);
        // Not by the shortest turn: between looking up and looking down it would tip the horizon.
        var (own, filmed) = (players.Rotation.Euler(), facing.Euler());
        _camera.Transform.Rotation =
            Angles.FromEuler(Angles.Lerp(own.X, filmed.X, share), Angles.Lerp(own.Y, filmed.Y, share), 0);
    }
}
