/*
 * Listens to the generator and the producer above it and switches fire, smoke and glow together.
 * Light and PutOut are the two ends: each sets the model's fire variant, then starts or stops the
 * emitters and glows. These are made at the first lighting and kept for later ones.
 */
namespace WrackleGame;

/// <summary>
/// Beside the model of a producer or a generator: its fire burns and its chimneys smoke for as long as it works.
/// </summary>
public sealed class Hearth : Component
{
    static readonly Color FireColor = new(1, 0.56f, 0.24f);

    [Authored] ParticleLook _smoke = null!;
    [Authored(Default = "hearth_flames")] ParticleLook _flames = null!;

    readonly List<Particles> _emitters = [];
    readonly List<SceneObject> _glows = [];
    ModelView _model = null!;

    protected override void OnCreated()
    {
        // ShowFire reads the model, so it has to be found first.
        _model = Get<ModelView>()!;
        ShowFire("out");
        if (GetInParents<EnergyGenerator>() is { } generator)
        {
            generator.OnStartGenerating.Add(Light);
            generator.OnStopGenerating.Add(PutOut);
        }
        if (GetInParents<Producer>() is not { } producer) return;
        producer.OnStartProducing.Add(_ => Light());
        producer.OnStopProducing.Add(_ => PutOut());
    }

    void Light()
    {
        ShowFire("lit");
        // A model with two chimneys and one fire gets three emitters and one glow, and the next
        // lighting uses them again.
        if (_emitters.Count == 0) MakeEmitters();
        foreach (var emitter in _emitters) emitter.Play();
        // Quality is read only here, so a change while the fire burns shows at the next lighting.
        foreach (var glow in _glows) glow.SetActive(Display.Quality > Quality.Low);
    }

    void PutOut()
    {
        ShowFire("out");
        foreach (var emitter in _emitters) emitter.Stop();
        foreach (var glow in _glows) glow.SetActive(false);
    }

    void ShowFire(string variant)
    {
        // A model without such a fire variant keeps its look, and the particles work all the same.
        if (_model.Layout.HasVariant("fire", variant)) _model.SetVariant("fire", variant);
    }

    void MakeEmitters()
    {
        // Smokes are positions relative to this object, while each fire anchor is a transform of
        // its own, so flames sit at its zero point.
        foreach (var chimney in _model.Layout.Smokes) AddEmitter(_smoke, Transform, chimney);
        foreach (var fire in _model.Anchors("fire"))
        {
            AddEmitter(_flames, fire, Vector3.Zero);
            var glow = new SceneObject("Glow", fire);
            glow.Add<Light>().Color = FireColor;
            glow.Add<FireFlicker>();
            _glows.Add(glow);
        }
    }

    void AddEmitter(ParticleLook look, Transform parent, Vector3 place)
    {
        var emitter = new SceneObject(look.Name, parent).Add<Particles>();
        (emitter.Transform.LocalPosition, emitter.Look) = (place, look);
        _emitters.Add(emitter);
    }
}
