namespace WrackleGame;

/// <summary>The town's name, painted on its heart.</summary>
public sealed class ShipName : Component
{
    const float ReadableDistance = 70, DimmingSteps = 24;

    static readonly Color Moonlit = new(0.25f, 0.32f, 0.5f, 1);

    [Authored] Label _text = null!;

    protected override void OnStarted()
    {
        GameEventDispatcher.AddListener(GameEventType.GameStart, SetName);
        GameEventDispatcher.AddListener(GameEventType.NewGameStart, SetName);
        SetName(null);
    }

    // A sail is too thin to cover the text, which from behind would shine through it.
    protected override void OnLateFrame()
    {
        if (CameraController.MainCamera is not { } camera) return;
        var sight = Transform.Position - camera.Transform.Position;
        _text.Enabled = Vector3.Dot(sight, Transform.Forward) > 0 && sight.Length() < ReadableDistance;

        // No light falls on a canvas. It dims in steps, so that it isn't painted anew in every frame of the dusk.
        var night = Daylight.Unfiltered.Lamps / LightPreset.Night.Lamps;
        _text.Color = Color.Lerp(Color.White, Moonlit, MathF.Round(night * night * DimmingSteps) / DimmingSteps);
    }

    /// <summary>A name that is still being chosen, too.</summary>
    public void Paint(string name) => _text.Text = name;

    void SetName(GameEvent? gameEvent) => Paint(Community.PlayerCommunity?.Name ?? "");
}
