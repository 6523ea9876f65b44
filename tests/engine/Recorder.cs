namespace Wrackle.Tests;

/// <summary>Writes down which of its hooks ran, for tests of their order.</summary>
class Recorder : Component
{
    public static readonly PerProcess<List<string>> Heard = new(() => []);

    [Authored] public string Label = "";
    [Authored] public bool SleepsAtCreation;

    protected void Note(string what) => Heard.Value.Add(Label.Length > 0 ? $"{Label}.{what}" : what);

    protected override void OnCreated()
    {
        Note("created");
        if (SleepsAtCreation) Enabled = false;
    }

    protected override void OnEnabled() => Note("enabled");
    protected override void OnStarted() => Note("started");
    protected override void OnFrame() => Note("frame");
    protected override void OnLateFrame() => Note("late");
    protected override void OnDisabled() => Note("disabled");
    protected override void OnDestroyed() => Note("destroyed");

    public static string Take()
    {
        var heard = string.Join(" ", Heard.Value);
        Heard.Value.Clear();
        return heard;
    }
}

[Order(-5)]
class EarlyRecorder : Recorder;
