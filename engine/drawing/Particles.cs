using System.Numerics;
using System.Runtime.InteropServices;

namespace Keel;

public struct Particle
{
    public Vector3 Position, Velocity;
    public float Age, Life, Size, Turn;

    public readonly float Lived => Age / Life;
}

/// <summary>
/// Many small short-lived bodies. They age here and not in the window, so that "is it over?" is answered without one too.
/// </summary>
public sealed class Particles : Renderer
{
    static readonly PerProcess<int> LastSeed = new(() => 0);

    [Authored] ParticleLook _look = new();
    [Authored] bool _playsAtOnce = true;

    /// <summary>With 0 each emitter gets another, so that two chimneys don't smoke alike.</summary>
    [Authored] int _seed;

    // Chance of its own: smoke must not change what the game's dice roll.
    Dice? _dice;
    readonly List<Particle> _living = [];
    float _unborn, _playedFor;
    Vector3 _lastPosition;

    /// <summary>What moves the air, in metres a second.</summary>
    public static readonly PerProcess<Vector3> Wind = new(() => new(0.6f, 0, 0.2f));

    public ParticleLook Look { get => _look; set => _look = value; }

    public bool PlaysAtOnce { get => _playsAtOnce; set => _playsAtOnce = value; }

    public bool IsEmitting { get; private set; }

    /// <summary>Multiplies the rate of births, as for a fire that burns low.</summary>
    public float Strength { get; set; } = 1;

    public ReadOnlySpan<Particle> Living => CollectionsMarshal.AsSpan(_living);

    public override Bounds Bounds
    {
        get
        {
            var bounds = Bounds.Around(Transform.Position, Vector3.One);
            foreach (var particle in Living) bounds = bounds.Include(particle.Position);
            return bounds;
        }
    }

    /// <summary>Starts this one and all below it.</summary>
    public void Play() => ForAll(particles =>
    {
        particles.IsEmitting = true;
        (particles._playedFor, particles._unborn) = (0, particles._look.Burst);
        particles._lastPosition = particles.Transform.Position;
        for (var passed = 0f; passed < particles._look.Before; passed += 0.1f) particles.Advance(0.1f);
    });

    /// <summary>No more are born; the living ones end their lives.</summary>
    public void Stop() => ForAll(particles => particles.IsEmitting = false);

    public void Clear() => ForAll(particles =>
    {
        particles.IsEmitting = false;
        particles._living.Clear();
    });

    /// <summary>Whether anything is still to be seen, here or below.</summary>
    public bool IsPlaying => IsAnyPlaying(Transform);

    protected internal override void OnEnabled()
    {
        Renderers<Particles>.Add(this);
        if (_playsAtOnce) Play();
    }

    protected internal override void OnDisabled()
    {
        Renderers<Particles>.Remove(this);
        IsEmitting = false;
        _living.Clear();
    }

    protected internal override void OnLateFrame()
    {
        var time = _look.UsesUnscaledTime ? Clock.UnscaledDelta : Clock.Delta + Clock.PictureDelta;
        if (time > 0) Advance(time);
    }

    // Asked in every frame by whoever waits for the end, so it makes no list.
    static bool IsAnyPlaying(Transform at)
    {
        foreach (var component in at.SceneObject.Components)
            if (component is Particles particles && (particles.IsEmitting || particles._living.Count > 0)) return true;
        foreach (var child in at.Children)
            if (IsAnyPlaying(child)) return true;
        return false;
    }

    void Advance(float time)
    {
        if (_living.Count > 0) Age(time);
        if (IsEmitting) Emit(time);
    }

    void Age(float time)
    {
        var drag = MathF.Exp(-_look.Drag * time);
        var wind = Wind.Value * _look.Wind;
        var kept = 0;
        var living = CollectionsMarshal.AsSpan(_living);
        foreach (var old in living)
        {
            var particle = old;
            particle.Age += time;
            if (particle.Age >= particle.Life) continue;
            particle.Velocity = (particle.Velocity + _look.Pull * time - wind) * drag + wind;
            particle.Position += particle.Velocity * time;
            living[kept++] = particle;
        }
        CollectionsMarshal.SetCount(_living, kept);
    }

    void Emit(float time)
    {
        var position = Transform.Position;
        _unborn += (_look.Rate * time + _look.RatePerMetre * Vector3.Distance(position, _lastPosition)) * Strength;
        _lastPosition = position;
        for (; _unborn >= 1; _unborn--)
            if (_living.Count < _look.Most) _living.Add(Bear());
        _playedFor += time;
        if (_look.Duration > 0 && _playedFor >= _look.Duration) IsEmitting = false;
    }

    Particle Bear()
    {
        _dice ??= new(_seed != 0 ? _seed : ++LastSeed.Value);
        var disc = _dice.InDisc() * _look.Radius;
        var lean = _dice.InDisc() * MathF.Tan(_look.Spread * Angles.ToRadians);
        var direction = Transform.DirectionToWorld(new Vector3(lean.X, 1, lean.Y).Direction());
        return new()
        {
            Position = Transform.ToWorld(new(disc.X, 0, disc.Y)),
            Velocity = direction * _dice.Range(_look.Speed.X, _look.Speed.Y),
            Life = _dice.Range(_look.Life.X, _look.Life.Y),
            Size = _dice.Range(_look.Size.X, _look.Size.Y),
            Turn = _dice.Range(0, MathF.Tau),
        };
    }

    void ForAll(Action<Particles> action)
    {
        foreach (var particles in GetAllInChildren<Particles>()) action(particles);
    }
}
