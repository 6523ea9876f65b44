namespace Keel;

/// <summary>The ears of the player, usually on a camera. The one enabled last hears.</summary>
public sealed class SoundListener : Component
{
    static readonly PerProcess<List<SoundListener>> Running = new(() => []);

    public static SoundListener? Current => Running.Value.Count > 0 ? Running.Value[^1] : null;

    protected internal override void OnEnabled() => Running.Value.Add(this);

    protected internal override void OnDisabled() => Running.Value.Remove(this);
}
