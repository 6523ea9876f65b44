namespace Keel;

/// <summary>A moment in a clip: an item changes hands when the clip says so.</summary>
public sealed class ClipMarker
{
    [Authored] float _at;
    [Authored] string _name = "";
    [Authored] Asset? _asset;

    public ClipMarker() { }

    public ClipMarker(float at, string name, Asset? asset = null) => (_at, _name, _asset) = (at, name, asset);

    public float At => _at;

    public string Name => _name;

    /// <summary>What the marker is about, such as the tool to take in hand.</summary>
    public Asset? Asset => _asset;
}
