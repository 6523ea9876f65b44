namespace WrackleGame;

/// <summary>The town's name, painted on its heart.</summary>
public sealed class ShipName : Component
{
    const float ReadableDistance = 70, DimmingSteps = 24;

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

        // No light falls on a canvas: the paint takes on that of the hour and the weather itself, or it would fade into a dark
        // sail. It does so in steps, so that it isn't painted anew in every frame of the dusk.
        var light = LightOn(Daylight.Now) / LightOn(LightPreset.Noon);
        _text.Color = new(Dimmed(light.X), Dimmed(light.Y), Dimmed(light.Z), 1);
    }

    static Vector3 LightOn(LightPreset light) => (light.Sun + light.AmbientAbove) * light.Exposure;

    static float Dimmed(float light) => MathF.Round(MathF.Pow(light.Clamp01(), 1 / 2.2f) * DimmingSteps) / DimmingSteps;

    /// <summary>A name that is still being chosen, too.</summary>
    public void Paint(string name) => _text.Text = name;

    void SetName(GameEvent? gameEvent) => Paint(Community.PlayerCommunity?.Name ?? "");
}
