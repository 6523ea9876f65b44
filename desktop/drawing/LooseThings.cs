/*
 * Gathers what is no ordinary mesh in the scene and hands it to a Batches as mesh, material and
 * instances. AddTo goes through the lists of renderers and lamps, passes over what is out of view
 * or on a layer that isn't asked for, and leaves the rest to a method for its kind. These methods
 * share the list _made: each clears it, fills it and passes it on, so its content holds just until
 * the next one starts.
 */
using System.Runtime.CompilerServices;

namespace WrackleDesktop;

/// <summary>Turns particles, lines, sprites, blob shadows and the glow of lamps into batches like all others.</summary>
sealed class LooseThings
{
    /// <summary>How thick flat particles are, and how far above the water they ride.</summary>
    const float FlatHeight = 0.06f;

    /// <summary>
    /// A lamp of this intensity or more gets a tint with alpha 1; one of intensity 1 gets 0.5.
    /// </summary>
    const float FullLampIntensity = 2;

    static readonly Material SpritePaint = new("sprite", Blending.Transparent),
        BlobPaint = new("blobshadow", Blending.Transparent, order: -2),
        LampPool = new("lamppool", Blending.Brightening, order: -3),
        LampGlow = new("lampglow", Blending.Additive);

    /// <summary>
    /// Keyed weakly by the line, so a band's mesh is reused from frame to frame without keeping a
    /// vanished line alive.
    /// </summary>
    readonly ConditionalWeakTable<LineRenderer, Mesh> _lines = [];
    readonly List<Instance> _made = [];

    public void AddTo(Batches batches, Frustum view, int layers, Vector3 eye, Quaternion cameraTurn)
    {
        foreach (var particles in Renderers<Particles>.All)
            if (IsSeen(particles, view, layers) && particles.Living.Length > 0) Add(particles, batches, eye);
        foreach (var line in Renderers<LineRenderer>.All)
            if (line.PointCount > 1 && IsSeen(line, view, layers)) Add(line, batches, eye);
        foreach (var sprite in Renderers<SpriteRenderer>.All)
            if (sprite.Texture is not null && IsSeen(sprite, view, layers)) Add(sprite, batches, eye, cameraTurn);
        AddBlobShadows(batches, view, layers);
        AddLamps(batches, view, layers, LampPool);
        AddLamps(batches, view, layers, LampGlow);
    }

    /// <summary>
    /// The layers are a bit mask: a renderer on layer 3 is seen if the bit of value 8 is set and
    /// its bounds touch the view.
    /// </summary>
    static bool IsSeen(Renderer renderer, Frustum view, int layers) =>
        (layers & 1 << renderer.SceneObject.Layer) != 0 && view.Touches(renderer.Bounds);

    void AddBlobShadows(Batches batches, Frustum view, int layers)
    {
        _made.Clear();
        foreach (var shadow in Renderers<BlobShadow>.All)
        {
            if (!IsSeen(shadow, view, layers)) continue;
            // The quarter turn about X lays the upright square on the ground. The position is
            // written afterwards, so that neither scale nor turn moves it.
            var pose = Matrix4x4.CreateScale(shadow.Width) * Matrix4x4.CreateRotationX(MathF.PI / 2);
            pose.Translation = shadow.Transform.Position;
            _made.Add(Instance.Of(pose, shadow.Tint));
        }
        batches.Add(Shapes.Square, BlobPaint, null, _made, 0);
    }

    /// <summary>
    /// Runs once for each lamp material. A lamp has no bounds here, so the sphere of its range is
    /// tested against the view instead.
    /// </summary>
    void AddLamps(Batches batches, Frustum view, int layers, Material material)
    {
        _made.Clear();
        foreach (var lamp in Light.All)
        {
            var place = lamp.Transform.Position;
            if (lamp.Intensity <= 0 || (layers & 1 << lamp.SceneObject.Layer) == 0 || !view.Touches(place, lamp.Range)) continue;
            var tint = lamp.Color with { A = Math.Min(1, lamp.Intensity / FullLampIntensity) };
            _made.Add(Instance.Of(Matrix4x4.CreateTranslation(place), tint));
        }
        batches.Add(Shapes.Square, material, null, _made, 0);
    }

    void Add(Particles particles, Batches batches, Vector3 eye)
    {
        _made.Clear();
        var look = particles.Look;
        foreach (ref readonly var particle in particles.Living)
        {
            var size = particle.Size * look.SizeOverLife.Evaluate(particle.Lived);
            if (size < 0.002f) continue;
            // Stretched particles point their Y axis along their flight; others spin with their
            // own turn, those that lie flat about the vertical alone.
            var along = look.Stretch > 0
                ? Angles.FromTo(Vector3.UnitY, particle.Velocity)
                : Quaternion.CreateFromYawPitchRoll(particle.Turn, look.LiesFlat ? 0 : particle.Turn * 2, 0);
            // With size 0.1 and stretch 2 a particle becomes 0.3 long.
            var height = look.LiesFlat ? FlatHeight : size * (1 + look.Stretch);
            var pose = Matrix4x4.CreateScale(size, height, size) * Matrix4x4.CreateFromQuaternion(along);
            pose.Translation = particle.Position;
            // M41 to M43 hold the position just set, so this must come after it: the particle
            // keeps its X and Z and takes its height from the waves.
            if (look.LiesFlat) pose.M42 = Waves.ShownHeightAt(pose.M41, pose.M43) + FlatHeight;
            _made.Add(Instance.Of(pose, look.ColorOverLife.Evaluate(particle.Lived) * particles.Tint));
        }
        var material = look.Material ?? (look.IsTransparent ? Material.Spray : Material.Surface);
        // One distance, squared and measured from the emitter, stands for the whole cloud.
        batches.Add(look.Mesh ?? Shapes.Puff, material, null, _made,
            Vector3.DistanceSquared(eye, particles.Transform.Position), particles.SortingOrder);
    }

    void Add(SpriteRenderer sprite, Batches batches, Vector3 eye, Quaternion cameraTurn)
    {
        var pose = Matrix4x4.CreateScale(sprite.Size.X, sprite.Size.Y, 1);
        if (!sprite.FacesCamera) pose *= sprite.Transform.ToWorldMatrix;
        else
        {
            // Keeps the sprite's scale and place but takes the camera's turn instead of its own.
            pose *= Matrix4x4.CreateScale(sprite.Transform.Scale) * Matrix4x4.CreateFromQuaternion(cameraTurn);
            pose.Translation = sprite.Transform.Position;
        }
        Add(batches, Shapes.Square, SpritePaint, sprite.Values, pose, sprite, Vector3.DistanceSquared(eye, pose.Translation));
    }

    void Add(LineRenderer line, Batches batches, Vector3 eye)
    {
        var mesh = _lines.GetValue(line, _ => new([], []));
        // Must come before the distance is taken, which needs the new bounds. The band is already
        // in world space, hence the identity pose below.
        Ribbon.Fill(mesh, line, eye);
        Add(batches, mesh, line.Material, line.Values, Matrix4x4.Identity, line,
            Vector3.DistanceSquared(eye, mesh.Bounds.Center));
    }

    void Add(Batches batches, Mesh mesh, Material material, ShaderValues values, Matrix4x4 pose, Renderer source, float distance)
    {
        _made.Clear();
        _made.Add(Instance.Of(pose, source.Tint));
        batches.Add(mesh, material, values, _made, distance, source.SortingOrder);
    }
}
