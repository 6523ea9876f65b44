namespace WrackleGame;

/// <summary>
/// Beside the model of a producer or a generator: its fire burns and its chimneys smoke for as long as it works.
/// </summary>
public sealed class Hearth : Component
{
    [Authored] ParticleLook _smoke = null!;

    readonly List<Particles> _chimneys = [];
    ModelView _model = null!;

    protected override void OnCreated()
    {
        _model = Get<ModelView>()!;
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
        if (_chimneys.Count == 0) _chimneys.AddRange(_model.Layout.Smokes.Select(MakeChimney));
        foreach (var chimney in _chimneys) chimney.Play();
    }

    void PutOut()
    {
        ShowFire("out");
        foreach (var chimney in _chimneys) chimney.Stop();
    }

    void ShowFire(string variant)
    {
        if (_model.Layout.HasVariant("fire", variant)) _model.SetVariant("fire", variant);
    }

    Particles MakeChimney(Vector3 mouth)
    {
        var smoke = new SceneObject("Smoke", Transform).Add<Particles>();
        (smoke.Transform.LocalPosition, smoke.Look) = (mouth, _smoke);
        return smoke;
    }
}
