namespace Keel;

/// <summary>One thing in several degrees of detail.</summary>
public class ModelForms
{
    static readonly Detail[] Details = Enum.GetValues<Detail>();

    readonly Mesh?[] _meshes;
    readonly Func<Detail, Mesh>? _make;

    /// <param name="meshes">From the finest on; the last one stands for all that are missing.</param>
    public ModelForms(params Mesh[] meshes) =>
        _meshes = [.. Details.Select((_, i) => meshes[Math.Min(i, meshes.Length - 1)])];

    internal ModelForms(Func<Mesh> fetchFull, Mesh low, Mesh far, Mesh tiny) =>
        (_meshes, _make) = ([null, low, far, tiny], _ => fetchFull());

    private protected ModelForms(Func<Detail, Mesh> make) => (_meshes, _make) = (new Mesh?[Details.Length], make);

    /// <summary>With bevels and gaps, for close views and icons.</summary>
    public Mesh Full => this[Detail.Full];

    /// <summary>For the town as it is played.</summary>
    public Mesh Low => this[Detail.Low];

    /// <summary>At most 1,500 triangles, for distance and for machines without a graphics card.</summary>
    public Mesh Far => this[Detail.Far];

    /// <summary>A few slabs, for what is small on the screen; those that show most come first.</summary>
    public Mesh Tiny => this[Detail.Tiny];

    public Mesh this[Detail detail] => _meshes[(int)detail] ??= _make!(detail);

    internal static ModelForms Make(Func<Detail, Mesh> make) => new([.. Details.Select(make)]);

    /// <summary>Each form is made when it is first asked for: most things are never seen from near by.</summary>
    internal static ModelForms OnDemand(Func<Detail, Mesh> make) => new(make);
}
