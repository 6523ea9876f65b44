using System.Numerics;
using System.Runtime.InteropServices;

namespace Keel;

/// <summary>Plays sound events. An empty reference is silent; whether anyone hears the rest is the device's business.</summary>
public static class Sounds
{
    /// <summary>At most so many are heard at once.</summary>
    public const int MostVoices = 56;

    /// <summary>A parameter on its way to what the game has set.</summary>
    sealed class Course(float value)
    {
        public float Value = value, Target = value;
    }

    sealed class State
    {
        public readonly SoundBus[] Buses = [.. Enum.GetValues<SoundBusKind>().Select(kind => new SoundBus(kind))];
        public readonly List<SoundInstance> Playing = [];
        public readonly Dictionary<SoundEvent, int> Voices = [];
        public readonly Dictionary<SoundEvent, float> NextBeginnings = [];
        public readonly Dictionary<SoundParameter, Course> Parameters = [];
        // Chance of its own: sounds must not move the dice of the world.
        public readonly Dice Dice = new(1);
        public float Backing = 1;
        public bool TakesPart;
    }

    static readonly PerProcess<State> Current = new(() => new());

    public static IReadOnlyList<SoundInstance> Playing => Current.Value.Playing;

    /// <summary>Everywhere alike, or at the given place when the event has a distance.</summary>
    public static SoundInstance? Play(SoundEvent? sound, Vector3 position = default, float pitch = 1)
    {
        if (sound is null) return null;
        var instance = Create(sound, pitch);
        instance.Position = position;
        instance.Start();
        return instance;
    }

    /// <summary>Moves with the object; a loop ends when the object does.</summary>
    public static SoundInstance? Play(SoundEvent? sound, SceneObject owner)
    {
        if (sound is null) return null;
        var instance = Create(sound);
        instance.AttachTo(owner);
        instance.Start();
        return instance;
    }

    /// <summary>Silent until it is started.</summary>
    public static SoundInstance Create(SoundEvent sound, float pitch = 1)
    {
        var dice = Current.Value.Dice;
        return new(sound, dice.Range(0, sound.Takes), pitch * (1 + dice.Range(-sound.PitchSpread, sound.PitchSpread)));
    }

    public static SoundBus Bus(SoundBusKind kind) => Current.Value.Buses[(int)kind];

    /// <summary>By its path, as in "vca:/music".</summary>
    public static SoundBus? Bus(string path) => Current.Value.Buses.FirstOrDefault(bus => bus.Path == path);

    internal static float VolumeOf(SoundEvent sound) =>
        Bus(SoundBusKind.Master).Volume * (sound.Bus == SoundBusKind.Master ? 1 : Bus(sound.Bus).Volume)
        * (sound is { Bus: SoundBusKind.Music, IsOneShot: false } ? Current.Value.Backing : 1);

    /// <summary>False when no parameter bears this name.</summary>
    public static bool SetParameter(string name, float value)
    {
        if (!Assets.TryGet<SoundParameter>(name, out var parameter)) return false;
        SetParameter(parameter, value);
        return true;
    }

    public static void SetParameter(SoundParameter parameter, float value)
    {
        // The first value comes at once: nothing sounded yet that could change suddenly.
        if (Current.Value.Parameters.TryGetValue(parameter, out var course)) course.Target = value;
        else Current.Value.Parameters[parameter] = new(value);
    }

    /// <summary>
    /// False while the world leaves it unheard and isn't turning to it either: rain on a fair day, the night's band at noon. The
    /// world turns slowly enough for a sound to be made meanwhile.
    /// </summary>
    public static bool IsNeeded(SoundRecipe recipe) => recipe.Parameter is not { IsGradual: true }
        || Heard(recipe) > 0 || Heard(recipe, static course => course.Target) > 0;

    internal static float Heard(SoundRecipe recipe) => Heard(recipe, static course => course.Value);

    static float Heard(SoundRecipe recipe, Func<Course, float> valueOf)
    {
        if (recipe.Parameter is not { } parameter) return 1;
        var value = Current.Value.Parameters.TryGetValue(parameter, out var course) ? valueOf(course) : parameter.Start;
        return recipe.HeardAt(parameter.Share(value));
    }

    internal static void Join(SoundInstance instance)
    {
        var state = Current.Value;
        if (!state.TakesPart) Frame.Join(Stage.Late, Advance, order: 100);
        state.TakesPart = true;
        state.Playing.Add(instance);
    }

    static void Advance()
    {
        var state = Current.Value;
        var seconds = Clock.UnscaledDelta;
        foreach (var (parameter, course) in state.Parameters)
            course.Value = parameter.Follow(course.Value, course.Target, seconds);
        FollowPhrases(state, seconds);
        var ear = SoundListener.Current.OrNull()?.Transform.Position ?? Vector3.Zero;
        foreach (var instance in state.Playing) instance.Advance(seconds, ear);
        state.Playing.RemoveAll(static instance => !instance.IsPlaying);
        ChooseVoices(state, seconds);
    }

    /// <summary>While a phrase marks a moment, the piece that is being played steps back: they are seldom in one key.</summary>
    static void FollowPhrases(State state, float seconds)
    {
        var isMoment = state.Playing.Exists(static playing => playing.Event is { Bus: SoundBusKind.Music, IsOneShot: true });
        state.Backing = Numbers.MoveTowards(state.Backing, isMoment ? 0.15f : 1, seconds * (isMoment ? 2.5f : 0.4f));
    }

    static void ChooseVoices(State state, float seconds)
    {
        state.Playing.Sort(static (a, b) => b.Rank.CompareTo(a.Rank));
        state.Voices.Clear();
        var heard = 0;
        foreach (var instance in state.Playing)
        {
            ref var voices = ref CollectionsMarshal.GetValueRefOrAddDefault(state.Voices, instance.Event, out _);
            var present = instance.Audibility > 0.0005f && voices < instance.Event.Voices && heard < MostVoices
                && (!instance.IsNew || MayBegin(state, instance.Event));
            if (present) (voices, heard) = (voices + 1, heard + 1);
            instance.SetPresent(present, seconds);
        }
    }

    static bool MayBegin(State state, SoundEvent sound)
    {
        if (sound.Apart <= 0) return true;
        if (state.NextBeginnings.GetValueOrDefault(sound) > Clock.UnscaledNow) return false;
        // Even distances would make a rhythm of what is none.
        state.NextBeginnings[sound] = Clock.UnscaledNow + sound.Apart * state.Dice.Range(0.5f, 1.5f);
        return true;
    }
}
