namespace Keel;

/// <summary>The ears of the player, usually on a camera. The one enabled last hears.</summary>
public sealed class SoundListener : Component
{
    static readonly PerProcess<List<SoundListener>> Enabled_ = new(() => []);

    public static SoundListener? Current => Enabled_.Value.Count > 0 ? Enabled_.Value[^1] : null;

    protected internal override void OnEnabled() => Enabled_.Value.Add(this);

    protected internal override void OnDisabled() => Enabled_.Value.Remove(this);
}
