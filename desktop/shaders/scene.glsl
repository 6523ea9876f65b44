// What holds for everything a camera sees; SceneData.cs fills it.
layout(std140) uniform Scene {
    mat4 toClip;
    mat4 fromClip;
    mat4 toShadow;
    vec4 camera;           // place; w: seconds that no pause stops, for ripples and other surface play
    vec4 sunDirection;     // towards the sun; w: 1 when there is a shadow map
    vec4 sun;              // w: exposure
    vec4 ambientAbove;     // w: strength of the lamps
    vec4 ambientBelow;     // w: fog density
    vec4 skyTop;
    vec4 horizon;
    vec4 waterDeep;        // w: 1 where there is a sea
    vec4 waterShallow;     // w: how strongly the sea glows while the sun is low
    vec4 waveLength, waveAmplitude, waveSpeed, wavePhase, waveSteepness;
    vec4 waveDirections[4];
    vec4 grading;          // tint of the whole image; w: saturation
    vec4 weather;          // colour that the weather lays over all; w: how strongly
    vec4 ground;           // x: snow, y: wet shine, z: vignette, w: the thickest mist
    vec4 mist;             // on low: xy: its middle on the water; its amount is distance * z + w
    vec4 town;             // the middle of the player's town and half its size, which mist leaves readable
    vec4 viewport;         // width, height; z: seconds of the sea; w: number of lamps
    vec4 lampPlaces[12];   // w: 1 / (range * range)
    vec4 lampColors[12];
};
