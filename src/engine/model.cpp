#include "engine/model.h"

#define TINYGLTF_NO_STB_IMAGE
#define TINYGLTF_NO_STB_IMAGE_WRITE
#define TINYGLTF_NO_EXTERNAL_IMAGE
#include <tiny_gltf.h>

#include <cmath>
#include <cstring>
#include <glm/gtc/type_ptr.hpp>
#include <stdexcept>

#include "engine/files.h"
#include "engine/renderer.h"
#include "engine/world.h"

namespace engine {

namespace {

// No model of a game for phones is near this; broken files claim more.
constexpr size_t MostValues = 1 << 22;

[[noreturn]] void Fail(const std::string& text) { throw std::runtime_error("a broken model: " + text); }

template <class T>
const T& At(const std::vector<T>& list, int index, const char* what) {
    if (index < 0 || static_cast<size_t>(index) >= list.size()) Fail(std::string("it has no such ") + what);
    return list[static_cast<size_t>(index)];
}

// Pictures stay packed. Those in a buffer are found later, as the library does not look whether they really lie in it.
bool KeepPicture(tinygltf::Image* image, int, std::string*, std::string*, int, int, const unsigned char* bytes, int size, void*) {
    if (image->bufferView < 0) image->image.assign(bytes, bytes + size);
    return true;
}

tinygltf::Model Parse(const std::string& bytes) {
    // The library trusts the lengths in the head of a file.
    if (bytes.size() < 20 || !bytes.starts_with("glTF")) Fail("this is no .glb file");
    tinygltf::TinyGLTF reader;
    reader.SetImageLoader(&KeepPicture, nullptr);
    tinygltf::Model model;
    std::string error, warning;
    if (!reader.LoadBinaryFromMemory(&model, &error, &warning, reinterpret_cast<const unsigned char*>(bytes.data()),
                                     static_cast<unsigned>(bytes.size())))
        Fail(error.substr(0, error.find('\n')));
    return model;
}

std::string_view Bytes(const tinygltf::Model& model, int view) {
    const tinygltf::BufferView& place = At(model.bufferViews, view, "buffer view");
    const std::vector<unsigned char>& all = At(model.buffers, place.buffer, "buffer").data;
    if (place.byteOffset > all.size() || place.byteLength > all.size() - place.byteOffset) Fail("values beyond the end of the file");
    return {reinterpret_cast<const char*>(all.data()) + place.byteOffset, place.byteLength};
}

// Lists of numbers, whatever they are packed as.
class Numbers {
public:
    Numbers(const tinygltf::Model& model, int index, int width) : width_(static_cast<size_t>(width)) {
        const tinygltf::Accessor& from = At(model.accessors, index, "accessor");
        if (tinygltf::GetNumComponentsInType(static_cast<uint32_t>(from.type)) != width) Fail("values of another width than expected");
        if (from.count * width_ > MostValues) Fail("too many values");
        values_.resize(from.count * width_);
        if (from.bufferView >= 0)
            Read(model, from.bufferView, from.byteOffset, from.componentType, from.normalized, from.count, width_,
                 [&](size_t row, size_t column, float value) { values_[row * width_ + column] = value; });
        if (!from.sparse.isSparse) return;
        const auto& sparse = from.sparse;
        if (sparse.count < 0 || static_cast<size_t>(sparse.count) > from.count) Fail("too many sparse values");
        const auto count = static_cast<size_t>(sparse.count);
        sparse_.resize(count);
        Read(model, sparse.indices.bufferView, static_cast<size_t>(sparse.indices.byteOffset), sparse.indices.componentType, false, count, 1,
             [&](size_t row, size_t, float value) {
                 if (value < 0 || value >= static_cast<float>(from.count)) Fail("a sparse value for nobody");
                 sparse_[row] = static_cast<uint32_t>(value);
             });
        Read(model, sparse.values.bufferView, static_cast<size_t>(sparse.values.byteOffset), from.componentType, from.normalized, count, width_,
             [&](size_t row, size_t column, float value) { values_[sparse_[row] * width_ + column] = value; });
        onlySparse_ = from.bufferView < 0;
    }
    size_t Count() const { return values_.size() / width_; }
    const float* operator[](size_t row) const { return &values_[row * width_]; }
    const std::vector<float>& All() const { return values_; }
    // The rows that are not 0 throughout.
    std::vector<uint32_t> Set() const {
        if (onlySparse_) return sparse_;
        std::vector<uint32_t> rows;
        for (size_t i = 0; i < Count(); ++i)
            if (std::any_of((*this)[i], (*this)[i] + width_, [](float value) { return value != 0; })) rows.push_back(static_cast<uint32_t>(i));
        return rows;
    }

private:
    template <class Take>
    static void Read(const tinygltf::Model& model, int view, size_t offset, int type, bool normalized, size_t rows, size_t columns, Take take) {
        const std::string_view bytes = Bytes(model, view);
        const int size = tinygltf::GetComponentSizeInBytes(static_cast<uint32_t>(type));
        if (size <= 0) Fail("values of an unknown kind");
        const size_t row = static_cast<size_t>(size) * columns;
        const size_t stride = std::max(At(model.bufferViews, view, "buffer view").byteStride, row);
        if (offset > bytes.size() || stride > MostValues || (rows && (rows - 1) * stride + row > bytes.size() - offset))
            Fail("values beyond the end of the file");
        const auto* from = reinterpret_cast<const unsigned char*>(bytes.data()) + offset;
        for (size_t i = 0; i < rows; ++i, from += stride)
            for (size_t k = 0; k < columns; ++k) take(i, k, One(from + k * static_cast<size_t>(size), type, normalized));
    }
    template <class T>
    static float As(const unsigned char* from, bool normalized) {
        T value;
        std::memcpy(&value, from, sizeof value);
        if (!normalized || std::is_floating_point_v<T>) return static_cast<float>(value);
        return std::max(static_cast<float>(value) / static_cast<float>(std::numeric_limits<T>::max()), -1.f);
    }
    static float One(const unsigned char* from, int type, bool normalized) {
        switch (type) {
            case TINYGLTF_COMPONENT_TYPE_BYTE: return As<int8_t>(from, normalized);
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE: return As<uint8_t>(from, normalized);
            case TINYGLTF_COMPONENT_TYPE_SHORT: return As<int16_t>(from, normalized);
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT: return As<uint16_t>(from, normalized);
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT: return As<uint32_t>(from, false);
            case TINYGLTF_COMPONENT_TYPE_FLOAT: {
                const float value = As<float>(from, false);
                if (!std::isfinite(value)) Fail("a value that is no number");
                return value;
            }
            default: Fail("values of an unknown kind");
        }
    }

    size_t width_;
    std::vector<float> values_;
    std::vector<uint32_t> sparse_;
    bool onlySparse_ = false;
};

// Files have x to the left.
Vector3 Place(const float* v) { return {-v[0], v[1], v[2]}; }
Quaternion Turn(const float* v) { return glm::normalize(Quaternion(v[3], v[0], -v[1], -v[2])); }
Matrix Placement(const float* v) {
    Matrix m = glm::make_mat4(v);
    for (int i = 1; i < 4; ++i) {
        m[0][i] = -m[0][i];
        m[i][0] = -m[i][0];
    }
    return m;
}

// Soft shadows are stored as amounts of light, pictures as the eye sees them.
uint32_t Shade(const float* v, bool withAlpha) {
    const auto seen = [](float light) { return std::pow(Clamp01(light), 1 / 2.2f); };
    return Packed({seen(v[0]), seen(v[1]), seen(v[2]), withAlpha ? v[3] : 1});
}

class MeshReader {
public:
    MeshReader(const tinygltf::Model& model, const tinygltf::Mesh& from, const tinygltf::Skin* skin)
        : model_(model), mesh_(std::make_shared<Mesh>()) {
        mesh_->name = from.name;
        if (skin) ReadBones(*skin);
        for (size_t i = 0; from.extras.IsObject() && from.extras.Has("targetNames") && i < from.extras.Get("targetNames").ArrayLen(); ++i) {
            const tinygltf::Value& name = from.extras.Get("targetNames").Get(static_cast<int>(i));
            mesh_->shapes.push_back({name.IsString() ? name.Get<std::string>() : "", {}, {}});
        }
        for (const tinygltf::Primitive& part : from.primitives) ReadPart(part);
        mesh_->Finish();
    }
    std::shared_ptr<Mesh> Take() { return std::move(mesh_); }

private:
    void ReadBones(const tinygltf::Skin& skin) {
        if (skin.joints.size() > 255) Fail("too many bones");
        for (const int joint : skin.joints) mesh_->bones.push_back({At(model_.nodes, joint, "bone").name, Matrix(1)});
        if (skin.inverseBindMatrices < 0) return;
        const Numbers rests(model_, skin.inverseBindMatrices, 16);
        if (rests.Count() < mesh_->bones.size()) Fail("bones without a rest pose");
        for (size_t i = 0; i < mesh_->bones.size(); ++i) mesh_->bones[i].rest = Placement(rests[i]);
    }

    void ReadPart(const tinygltf::Primitive& part) {
        if (part.mode != TINYGLTF_MODE_TRIANGLES && part.mode != -1) Fail("something else than triangles");
        const auto find = [&](const char* name) {
            const auto found = part.attributes.find(name);
            return found == part.attributes.end() ? -1 : found->second;
        };
        const size_t first = mesh_->places.size();
        const Numbers places(model_, find("POSITION"), 3);
        const size_t count = places.Count();
        for (size_t i = 0; i < count; ++i) mesh_->places.push_back(Place(places[i]));
        // A part may lack what another one has.
        const auto each = [&](auto& list, auto otherwise, const char* name, int width, auto convert) {
            const int index = find(name);
            if (index < 0 && list.empty()) return;
            list.resize(first, otherwise);
            if (index >= 0) {
                const Numbers values(model_, index, width);
                for (size_t i = 0; i < std::min(count, values.Count()); ++i) list.push_back(convert(values[i]));
            }
            list.resize(first + count, otherwise);
        };
        const auto spot = [](const float* v) { return Vector2(v[0], 1 - v[1]); };
        each(mesh_->normals, Vector3(0, 1, 0), "NORMAL", 3, Place);
        each(mesh_->spots, Vector2(0), "TEXCOORD_0", 2, spot);
        each(mesh_->spots2, Vector2(0), "TEXCOORD_1", 2, spot);
        const int shades = find("COLOR_0");
        const bool alpha = shades >= 0 && At(model_.accessors, shades, "accessor").type == TINYGLTF_TYPE_VEC4;
        each(mesh_->shades, ~0u, "COLOR_0", alpha ? 4 : 3, [alpha](const float* v) { return Shade(v, alpha); });
        if (!mesh_->bones.empty()) {
            const auto bytes = [](float scale) {
                return [scale](const float* v) {
                    std::array<uint8_t, 4> four;
                    for (size_t k = 0; k < 4; ++k) four[k] = static_cast<uint8_t>(std::clamp(v[k] * scale + 0.5f, 0.f, 255.f));
                    return four;
                };
            };
            each(mesh_->joints, std::array<uint8_t, 4>{}, "JOINTS_0", 4, bytes(1));
            each(mesh_->shares, std::array<uint8_t, 4>{255, 0, 0, 0}, "WEIGHTS_0", 4, bytes(255));
        }
        ReadCorners(part, first, count);
        ReadShapes(part, first, count);
    }

    void ReadCorners(const tinygltf::Primitive& part, size_t first, size_t count) {
        const auto begin = static_cast<uint32_t>(mesh_->corners.size());
        const auto base = static_cast<uint32_t>(first);
        if (part.indices >= 0) {
            const Numbers corners(model_, part.indices, 1);
            for (const float corner : corners.All()) {
                if (corner < 0 || corner >= static_cast<float>(count)) Fail("a triangle without a point");
                mesh_->corners.push_back(base + static_cast<uint32_t>(corner));
            }
        } else
            for (size_t i = 0; i < count; ++i) mesh_->corners.push_back(static_cast<uint32_t>(first + i));
        const auto size = static_cast<uint32_t>(mesh_->corners.size()) - begin;
        mesh_->corners.resize(begin + size / 3 * 3);
        mesh_->parts.push_back({begin, size / 3 * 3});
    }

    void ReadShapes(const tinygltf::Primitive& part, size_t first, size_t count) {
        if (part.targets.size() > 256) Fail("too many shapes");
        if (mesh_->shapes.size() < part.targets.size()) mesh_->shapes.resize(part.targets.size());
        for (size_t i = 0; i < part.targets.size(); ++i) {
            const auto found = part.targets[i].find("POSITION");
            if (found == part.targets[i].end()) continue;
            const Numbers moves(model_, found->second, 3);
            for (const uint32_t point : moves.Set()) {
                if (point >= count) Fail("a shape without a point");
                mesh_->shapes[i].points.push_back(static_cast<uint32_t>(first) + point);
                mesh_->shapes[i].moves.push_back(Place(moves[point]));
            }
        }
    }

    const tinygltf::Model& model_;
    std::shared_ptr<Mesh> mesh_;
};

std::shared_ptr<Texture> ReadPicture(const tinygltf::Model& model, int texture) {
    const tinygltf::Image& image = At(model.images, At(model.textures, texture, "texture").source, "picture");
    if (image.bufferView >= 0) return Texture::FromBytes(Bytes(model, image.bufferView));
    return Texture::FromBytes({reinterpret_cast<const char*>(image.image.data()), image.image.size()});
}

std::shared_ptr<Material> ReadMaterial(const tinygltf::Model& model, int index) {
    if (index < 0) return Material::Make("lit");
    const tinygltf::Material& from = At(model.materials, index, "material");
    std::shared_ptr<Material> made = Material::Make(from.alphaMode == "BLEND" ? "layer" : "lit");
    made->name = from.name;
    const auto& surface = from.pbrMetallicRoughness;
    if (surface.baseColorFactor.size() == 4) {
        const auto seen = [&](size_t i) { return std::pow(Clamp01(static_cast<float>(surface.baseColorFactor[i])), 1 / 2.2f); };
        made->SetColor("_Color", {seen(0), seen(1), seen(2), static_cast<float>(surface.baseColorFactor[3])});
    }
    if (surface.baseColorTexture.index >= 0) made->SetTexture("_MainTex", ReadPicture(model, surface.baseColorTexture.index));
    return made;
}

std::string Stem(const std::string& file) {
    const std::string name = file.substr(file.rfind('/') + 1);
    return name.substr(0, name.find('.'));
}

}  // namespace

class ModelReader {
public:
    explicit ModelReader(const std::string& bytes) : model_(Parse(bytes)), objects_(model_.nodes.size()) {}
    ~ModelReader() { delete root_; }  // of a broken one

    Object* Read(const std::string& name) {
        const tinygltf::Scene& scene = At(model_.scenes, std::max(model_.defaultScene, 0), "scene");
        for (const tinygltf::Material& material : model_.materials)
            materials_.push_back(ReadMaterial(model_, static_cast<int>(&material - model_.materials.data())));
        const bool alone = scene.nodes.size() == 1 && At(model_.nodes, scene.nodes[0], "object").mesh < 0;
        if (!alone) root_ = new Object(World::Name(name), true);
        for (const int node : scene.nodes) Add(node, root_, 0);
        root_->Rename(name);
        for (size_t i = 0; i < objects_.size(); ++i)
            if (objects_[i] && model_.nodes[i].mesh >= 0) AddMesh(*objects_[i], model_.nodes[i]);
        return std::exchange(root_, nullptr);
    }

private:
    void Add(int index, Object* parent, int depth) {
        const tinygltf::Node& node = At(model_.nodes, index, "object");
        if (objects_[static_cast<size_t>(index)] || depth > 200) Fail("an object that hangs below two others");
        auto* const object = new Object(World::Name(node.name), true);
        objects_[static_cast<size_t>(index)] = object;
        if (parent) {
            object->parent_ = parent;
            parent->children_.push_back(object);
        } else root_ = object;
        float v[16];
        const auto read = [&v](const std::vector<double>& from, size_t count) {
            if (from.size() != count) return false;
            for (size_t i = 0; i < count; ++i) v[i] = std::isfinite(from[i]) ? static_cast<float>(from[i]) : 0;
            return true;
        };
        if (read(node.matrix, 16)) {
            const Matrix m = Placement(v);
            const Vector3 size(glm::length(Vector3(m[0])), glm::length(Vector3(m[1])), glm::length(Vector3(m[2])));
            object->SetPosition(Vector3(m[3]));
            object->SetScale(size);
            if (size.x > 0 && size.y > 0 && size.z > 0)
                object->SetRotation(
                    glm::normalize(glm::quat_cast(glm::mat3(Vector3(m[0]) / size.x, Vector3(m[1]) / size.y, Vector3(m[2]) / size.z))));
        }
        if (read(node.translation, 3)) object->SetPosition(Place(v));
        if (read(node.rotation, 4) && v[0] * v[0] + v[1] * v[1] + v[2] * v[2] + v[3] * v[3] > 0) object->SetRotation(Turn(v));
        if (read(node.scale, 3)) object->SetScale({v[0], v[1], v[2]});
        for (const int child : node.children) Add(child, object, depth + 1);
    }

    void AddMesh(Object& object, const tinygltf::Node& node) {
        const tinygltf::Mesh& from = At(model_.meshes, node.mesh, "mesh");
        const tinygltf::Skin* const skin = node.skin >= 0 ? &At(model_.skins, node.skin, "skin") : nullptr;
        MeshRenderer* renderer = nullptr;
        if (skin) {
            auto* const skinned = object.Add<SkinnedRenderer>();
            for (const int joint : skin->joints) {
                At(model_.nodes, joint, "bone");
                skinned->bones.emplace_back(objects_[static_cast<size_t>(joint)]);
            }
            renderer = skinned;
        } else renderer = object.Add<MeshRenderer>();
        renderer->mesh = MeshReader(model_, from, skin).Take();
        for (const tinygltf::Primitive& part : from.primitives)
            renderer->materials.push_back(part.material < 0 ? Material::Make("lit") : At(materials_, part.material, "material"));
    }

    tinygltf::Model model_;
    std::vector<std::shared_ptr<Material>> materials_;
    std::vector<Object*> objects_;
    Object* root_ = nullptr;
};

Object* ReadModel(const std::string& file) { return ReadModel(Stem(file), Files::Read(file).value_or("")); }

Object* ReadModel(const std::string& name, const std::string& bytes) { return ModelReader(bytes).Read(name); }

}  // namespace engine
