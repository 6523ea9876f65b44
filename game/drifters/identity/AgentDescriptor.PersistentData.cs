/*
 * Rebuilds drifters from a save by two routes. The static Restore starts a descriptor with a fresh
 * id, runs the normal Initialize and then overrides what that drew with the values of the record.
 * PersistentData takes back the saved id through the base constructor and sets the properties
 * directly, so that their setters don't draw new values over the saved ones. Both keep assets as
 * persistent indices, which Resolve turns back into objects.
 */
namespace WrackleGame;

public sealed partial class AgentDescriptor
{
    /// <summary>For a drifter whose save has no list of descriptors.</summary>
    public static AgentDescriptor Restore(AgentPersistentData record)
    {
        var descriptor = new AgentDescriptor(GetProperties());
        var past = Resolve<DrifterAttributesEffect>(record.PastBackground, "past background", record.Name);
        var present = Resolve<DrifterAttributesEffect>(record.PresentBackground, "present background", record.Name);
        // Must precede the voice and look below, since it draws both by lot. A background that
        // couldn't be resolved arrives as null and is replaced by a drawn one.
        descriptor.Initialize(record.Gender, record.Name, past, present);
        descriptor.SetVoicePack(record.VoicePackIndex);
        // Without a pitch above 0 in the record, the one drawn in Initialize stays.
        if (record.VoicePitch > 0) descriptor.SetVoicePitch(record.VoicePitch);
        if (Resolve<DrifterLookProperties>(record.LookProperties, "looks", record.Name) is { } look)
            descriptor.SetLookProperties(look);
        return descriptor;
    }

    static T? Resolve<T>(int index, string what, string? name) where T : PersistentProperties
    {
        if (!PersistenceManager.TryReturnPropertiesReference<T>(index, out var definition))
            Log.Error($"Could not restore {what} for {name}.");
        return definition;
    }

    [Serializable]
    public sealed class PersistentData(AgentDescriptor descriptor) : PersistentDataBase(descriptor)
    {
        readonly EGender _gender = descriptor.Gender;
        readonly int _voicePackID = descriptor.VoicePack.GetPersistentIndex();
        readonly float _voicePitch = descriptor.VoicePitch;
        readonly int _lookPropertiesID = descriptor.LookProperties.GetPersistentIndex();
        readonly DrifterLookProperties.Indices _lookIndices = descriptor.LookIndices;
        readonly int _attributesVariation = descriptor.AttributesVariation;
        readonly bool _isRefugee = descriptor.IsRefugee;
        readonly int _pastBackgroundID = descriptor.PastBackground.GetPersistentIndex();
        readonly int _presentBackgroundID = descriptor.PresentBackground.GetPersistentIndex();

        /// <summary>A voice or a look that the game has lost is drawn anew; a lost background stays lost.</summary>
        public override ActorDescriptor Restore()
        {
            var restored = new AgentDescriptor(this)
            {
                Gender = _gender,
                VoicePack = Saved<VoicePackProperties>(_voicePackID, "voicePack"),
                VoicePitch = _voicePitch,
                LookIndices = _lookIndices,
                AttributesVariation = _attributesVariation,
                IsRefugee = _isRefugee,
                PastBackground = Saved<DrifterAttributesEffect>(_pastBackgroundID, "pastBackground"),
                PresentBackground = Saved<DrifterAttributesEffect>(_presentBackgroundID, "presentBackground"),
            };
            // An index of -1 means that there was no voice to save, so only one that was there and
            // can't be found is drawn again.
            if (_voicePackID != -1) restored.VoicePack ??= restored.Properties.ReturnRandomVoicePack(_gender);
            // A found look is assigned straight, as SetLookProperties would draw new indices over
            // the saved ones. Without it those indices have no look to belong to, and the call
            // draws both for the Gender set above.
            if (Saved<DrifterLookProperties>(_lookPropertiesID, "lookProperties") is { } look) restored.LookProperties = look;
            else restored.SetLookProperties(null);
            return restored;
        }

        T? Saved<T>(int index, string what) where T : PersistentProperties => index == -1 ? null : Resolve<T>(index, what, Name);
    }
}
